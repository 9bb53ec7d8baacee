import Capacitor
import LocalAuthentication

/// Texts that the keychain gives out only after the member has shown who he is.
@objc(BiometricStoragePlugin)
public class BiometricStoragePlugin: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "BiometricStoragePlugin"
    public let jsName = "com.quorvan.biometric_storage.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "canAuthenticate", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "init", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "read", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "write", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "delete", returnType: CAPPluginReturnPromise)
    ]
    private var reuseSeconds = 3
    private var biometricOnly = false

    @objc func canAuthenticate(_ call: CAPPluginCall) {
        var error: NSError?
        let can = LAContext().canEvaluatePolicy(.deviceOwnerAuthenticationWithBiometrics, error: &error)
        call.resolve(["value": can ? "Success" : BiometricStoragePlugin.availability(error)])
    }

    private static func availability(_ error: NSError?) -> String {
        switch (error as? LAError)?.code {
        case .biometryNotAvailable: return "ErrorNoHardware"
        case .biometryNotEnrolled: return "ErrorNoBiometricEnrolled"
        case .biometryLockout: return "ErrorHwUnavailable"
        case .passcodeNotSet: return "ErrorPasscodeNotSet"
        default: return "ErrorUnknown"
        }
    }

    @objc(init:) func open(_ call: CAPPluginCall) {
        let options = call.getObject("options") ?? [:]
        reuseSeconds = options["darwinTouchIDAuthenticationAllowableReuseDurationSeconds"] as? Int ?? reuseSeconds
        biometricOnly = options["darwinBiometricOnly"] as? Bool ?? biometricOnly
        call.resolve(["value": true])
    }

    @objc func read(_ call: CAPPluginCall) {
        var entry = query(call)
        guard exists(entry) else { return call.resolve() }
        authenticate(call) { context in
            entry[kSecReturnData] = true
            entry[kSecUseAuthenticationContext] = context
            var found: CFTypeRef?
            let status = SecItemCopyMatching(entry as CFDictionary, &found)
            if status == errSecItemNotFound { return call.resolve() }
            guard status == errSecSuccess, let data = found as? Data else { return self.reject(call, status) }
            call.resolve(["value": String(decoding: data, as: UTF8.self)])
        }
    }

    @objc func write(_ call: CAPPluginCall) {
        let entry = query(call)
        let lock: SecAccessControlCreateFlags = biometricOnly ? .biometryAny : .userPresence
        guard let access = SecAccessControlCreateWithFlags(
            nil, kSecAttrAccessibleWhenPasscodeSetThisDeviceOnly, lock, nil
        ) else { return reject(call, errSecParam) }
        authenticate(call) { context in
            SecItemDelete(entry as CFDictionary)
            var item = entry
            item[kSecValueData] = Data((call.getString("content") ?? "").utf8)
            item[kSecAttrAccessControl] = access
            item[kSecUseAuthenticationContext] = context
            let status = SecItemAdd(item as CFDictionary, nil)
            if status == errSecSuccess { call.resolve() } else { self.reject(call, status) }
        }
    }

    @objc func delete(_ call: CAPPluginCall) {
        let status = SecItemDelete(query(call) as CFDictionary)
        if status == errSecSuccess || status == errSecItemNotFound {
            call.resolve(["value": status == errSecSuccess])
        } else {
            reject(call, status)
        }
    }

    private func query(_ call: CAPPluginCall) -> [CFString: Any] {
        [
            kSecClass: kSecClassGenericPassword,
            kSecAttrService: "BiometricStorage",
            kSecAttrAccount: call.getString("name") ?? ""
        ]
    }

    private func exists(_ entry: [CFString: Any]) -> Bool {
        let silent = LAContext()
        silent.interactionNotAllowed = true
        var query = entry
        query[kSecUseAuthenticationContext] = silent
        let status = SecItemCopyMatching(query as CFDictionary, nil)
        return status == errSecSuccess || status == errSecInteractionNotAllowed
    }

    private func authenticate(_ call: CAPPluginCall, then work: @escaping (LAContext) -> Void) {
        let texts = call.getObject("androidPromptInfo") ?? [:]
        let context = LAContext()
        context.touchIDAuthenticationAllowableReuseDuration = TimeInterval(reuseSeconds)
        context.localizedCancelTitle = texts["negativeButton"] as? String
        let reason = texts["description"] as? String ?? texts["title"] as? String ?? ""
        let policy: LAPolicy = biometricOnly ? .deviceOwnerAuthenticationWithBiometrics : .deviceOwnerAuthentication
        context.evaluatePolicy(policy, localizedReason: reason) { success, error in
            if success { return work(context) }
            let message = error?.localizedDescription ?? "Not authenticated"
            call.reject(message, "AuthError:" + BiometricStoragePlugin.name(error))
        }
    }

    private static func name(_ error: Error?) -> String {
        switch (error as? LAError)?.code {
        case .userCancel, .userFallback: return "UserCanceled"
        case .systemCancel, .appCancel: return "Canceled"
        default: return "Unknown"
        }
    }

    private func reject(_ call: CAPPluginCall, _ status: OSStatus) {
        call.reject(SecCopyErrorMessageString(status, nil) as String? ?? "Keychain error \(status)")
    }
}
