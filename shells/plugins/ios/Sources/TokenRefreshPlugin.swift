import Capacitor

/// The system holds this connection to the pins of the settings: see NSPinnedDomains in Info.plist.
@objc(TokenRefreshPlugin)
public class TokenRefreshPlugin: CAPPlugin, CAPBridgedPlugin, URLSessionTaskDelegate {
    public let identifier = "TokenRefreshPlugin"
    public let jsName = "com.quorvan.token_refresh.plugin"
    public let pluginMethods: [CAPPluginMethod] = [
        CAPPluginMethod(name: "refreshToken", returnType: CAPPluginReturnPromise)
    ]
    private lazy var session = URLSession(configuration: .ephemeral, delegate: self, delegateQueue: nil)

    @objc func refreshToken(_ call: CAPPluginCall) {
        var server = call.getString("serverUrl") ?? ""
        while server.hasSuffix("/") { server.removeLast() }
        guard let url = URL(string: server + (call.getString("path") ?? "")) else {
            return answer(call, status: -1, error: "No address")
        }
        var request = URLRequest(url: url, timeoutInterval: 30)
        request.httpMethod = call.getString("method") ?? "POST"
        for (name, value) in call.getObject("headers") ?? [:] {
            request.setValue(value as? String, forHTTPHeaderField: name)
        }
        let type = call.getString("contentType") ?? "application/json"
        request.setValue(type, forHTTPHeaderField: "Content-Type")
        let data = call.getObject("data") ?? [:]
        request.httpBody = type == "application/x-www-form-urlencoded"
            ? form(data) : try? JSONSerialization.data(withJSONObject: data)

        session.dataTask(with: request) { content, response, error in
            let status = (response as? HTTPURLResponse)?.statusCode ?? -1
            let body = content.flatMap { try? JSONSerialization.jsonObject(with: $0) } as? [String: Any]
            if let error {
                self.answer(call, status: status, error: error.localizedDescription)
            } else if !(200..<300).contains(status) {
                self.answer(call, status: status, body: body, error: "Refused with status \(status)")
            } else {
                self.answer(call, status: status, body: body, error: body == nil ? "The answer is no JSON object" : nil)
            }
        }.resume()
    }

    /// Another address has no business with this token.
    public func urlSession(
        _ session: URLSession, task: URLSessionTask, willPerformHTTPRedirection response: HTTPURLResponse,
        newRequest request: URLRequest, completionHandler: @escaping (URLRequest?) -> Void
    ) {
        completionHandler(nil)
    }

    private func answer(_ call: CAPPluginCall, status: Int, body: [String: Any]? = nil, error: String?) {
        var result: [String: Any] = ["statusCode": status, "isSuccess": error == nil]
        result["body"] = body
        result["error"] = error
        call.resolve(["value": result])
    }

    private func form(_ data: JSObject) -> Data {
        let unreserved = CharacterSet.alphanumerics.union(CharacterSet(charactersIn: "-._~"))
        let pairs = data.compactMap { name, value in
            (value as? String)?.addingPercentEncoding(withAllowedCharacters: unreserved).map { "\(name)=\($0)" }
        }
        return Data(pairs.joined(separator: "&").utf8)
    }
}
