import Capacitor

/// An iPhone offers the code from a message over its keyboard, and shows the app none.
@objc(ReceivedCodePlugin)
public class ReceivedCodePlugin: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "ReceivedCodePlugin"
    public let jsName = "com.quorvan.received_code.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "waitForMessage", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "stop", returnType: CAPPluginReturnPromise),
    ]

    @objc func waitForMessage(_ call: CAPPluginCall) {
        call.resolve()
    }

    @objc func stop(_ call: CAPPluginCall) {
        call.resolve()
    }
}
