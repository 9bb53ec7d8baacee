import AuthenticationServices
import Capacitor

/// The system's window for logging in on the web. It forgets all when it closes.
@objc(PrivateBrowserPlugin)
public class PrivateBrowserPlugin: CAPPlugin, CAPBridgedPlugin, ASWebAuthenticationPresentationContextProviding {
    public let identifier = "PrivateBrowserPlugin"
    public let jsName = "com.quorvan.private_browser.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "openUrl", returnType: CAPPluginReturnPromise),
        CAPPluginMethod(name: "closeUrl", returnType: CAPPluginReturnPromise)
    ]
    private var session: ASWebAuthenticationSession?

    @objc func openUrl(_ call: CAPPluginCall) {
        guard let url = URL(string: call.getString("url") ?? ""), let session = makeSession(url) else {
            call.reject("This page can't send the member back from here")
            return
        }
        session.prefersEphemeralWebBrowserSession = true
        session.presentationContextProvider = self
        DispatchQueue.main.async {
            self.session = session
            call.resolve(["value": session.start()])
        }
    }

    @objc func closeUrl(_ call: CAPPluginCall) {
        DispatchQueue.main.async {
            let isOpen = self.session != nil
            self.session?.cancel()
            self.session = nil
            call.resolve(["value": isOpen])
        }
    }

    /// The window has to know where the page sends the member in the end, and keeps that link from the app.
    private func makeSession(_ page: URL) -> ASWebAuthenticationSession? {
        let query = URLComponents(url: page, resolvingAgainstBaseURL: false)?.queryItems
        guard let back = URL(string: query?.first { $0.name == "redirect_uri" }?.value ?? ""), let scheme = back.scheme
        else { return nil }
        let finish: ASWebAuthenticationSession.CompletionHandler = { [weak self] link, _ in
            self?.session = nil
            if let link { _ = ApplicationDelegateProxy.shared.application(UIApplication.shared, open: link) }
        }
        if scheme != "https" {
            return ASWebAuthenticationSession(url: page, callbackURLScheme: scheme, completionHandler: finish)
        }
        guard #available(iOS 17.4, *), let host = back.host else { return nil }
        return ASWebAuthenticationSession(
            url: page, callback: .https(host: host, path: back.path), completionHandler: finish
        )
    }

    public func presentationAnchor(for session: ASWebAuthenticationSession) -> ASPresentationAnchor {
        bridge?.viewController?.view.window ?? ASPresentationAnchor()
    }
}
