import Capacitor

/// On iOS a notification comes with its picture.
@objc(NotificationsPlugin)
public class NotificationsPlugin: CAPPlugin, CAPBridgedPlugin {
    public let identifier = "NotificationsPlugin"
    public let jsName = "com.quorvan.notifications.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "setPicture", returnType: CAPPluginReturnPromise)
    ]

    @objc func setPicture(_ call: CAPPluginCall) {
        call.resolve()
    }
}
