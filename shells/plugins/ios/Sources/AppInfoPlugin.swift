import Capacitor
import Security

@objc(AppInfoPlugin)
public class AppInfoPlugin: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "AppInfoPlugin"
    public let jsName = "com.quorvan.app_info.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "getBuildSignature", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "hasSystemFeature", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "hasHuaweiServices", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "forgetEarlierApp", returnType: CAPPluginReturnPromise)
    ]

    // What the first three ask for exists on Android alone: the answers are "none" and "no".

    @objc func getBuildSignature(_ call: CAPPluginCall) {
        call.resolve()
    }

    @objc func hasSystemFeature(_ call: CAPPluginCall) {
        call.resolve(["value": false])
    }

    @objc func hasHuaweiServices(_ call: CAPPluginCall) {
        call.resolve(["value": false])
    }

    /// Removes what an earlier generation of the app has left, under whatever names: secrets, preferences and its
    /// support folder. The other folders are within reach of the page, which clears them itself.
    @objc func forgetEarlierApp(_ call: CAPPluginCall) {
        let kinds = [
            kSecClassGenericPassword, kSecClassInternetPassword, kSecClassCertificate, kSecClassKey, kSecClassIdentity
        ]
        for kind in kinds {
            let all: [CFString: Any] = [kSecClass: kind, kSecAttrSynchronizable: kSecAttrSynchronizableAny]
            let status = SecItemDelete(all as CFDictionary)
            guard status == errSecSuccess || status == errSecItemNotFound else {
                call.reject("Something of the earlier app is left in the keychain", String(status))
                return
            }
        }
        if let app = Bundle.main.bundleIdentifier { UserDefaults.standard.removePersistentDomain(forName: app) }
        let files = FileManager.default
        do {
            for folder in files.urls(for: .applicationSupportDirectory, in: .userDomainMask)
            where files.fileExists(atPath: folder.path) {
                for entry in try files.contentsOfDirectory(at: folder, includingPropertiesForKeys: nil) {
                    try files.removeItem(at: entry)
                }
            }
            call.resolve()
        } catch {
            call.reject("Something of the earlier app is left in its folder", nil, error)
        }
    }
}
