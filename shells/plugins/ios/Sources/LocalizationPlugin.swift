import Capacitor

@objc(LocalizationPlugin)
public class LocalizationPlugin: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "LocalizationPlugin"
    public let jsName = "com.quorvan.localization.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "setLocale", returnType: CAPPluginReturnPromise)
    ]

    /// The system reads it when the app starts.
    @objc func setLocale(_ call: CAPPluginCall) {
        let language = (call.getString("locale") ?? "").replacingOccurrences(of: "_", with: "-")
        UserDefaults.standard.set([language], forKey: "AppleLanguages")
        call.resolve(["value": true])
    }
}
