import Capacitor

/// What is asked here exists on Android alone: the answers are "none" and "no".
@objc(AppInfoPlugin)
public class AppInfoPlugin: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "AppInfoPlugin"
    public let jsName = "com.quorvan.app_info.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "getBuildSignature", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "hasSystemFeature", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "hasHuaweiServices", returnType: CAPPluginReturnPromise)
    ]

    @objc func getBuildSignature(_ call: CAPPluginCall) {
        call.resolve()
    }

    @objc func hasSystemFeature(_ call: CAPPluginCall) {
        call.resolve(["value": false])
    }

    @objc func hasHuaweiServices(_ call: CAPPluginCall) {
        call.resolve(["value": false])
    }
}
