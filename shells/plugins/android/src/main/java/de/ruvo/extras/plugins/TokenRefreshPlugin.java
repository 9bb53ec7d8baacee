package de.ruvo.extras.plugins;

import android.net.Uri;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.ByteArrayOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.io.OutputStream;
import java.net.HttpURLConnection;
import java.net.URL;
import java.nio.charset.StandardCharsets;
import java.util.Iterator;
import org.json.JSONException;

/** The system holds this connection to the pins of the settings: see network_security_config.xml. */
@CapacitorPlugin(name = "com.quorvan.token_refresh.plugin")
public class TokenRefreshPlugin extends Plugin {

    private static final int TIMEOUT = 30_000;

    @PluginMethod
    public void refreshToken(PluginCall call) {
        // All plugins share one thread, which must not wait for a server.
        new Thread(() -> call.resolve(Answer.of(send(call)))).start();
    }

    private static JSObject send(PluginCall call) {
        JSObject result = new JSObject().put("statusCode", -1).put("isSuccess", false);
        HttpURLConnection connection = null;
        try {
            String server = call.getString("serverUrl", "").replaceAll("/+$", "");
            connection = (HttpURLConnection) new URL(server + call.getString("path", "")).openConnection();
            connection.setRequestMethod(call.getString("method", "POST"));
            connection.setConnectTimeout(TIMEOUT);
            connection.setReadTimeout(TIMEOUT);
            // Another address has no business with this token.
            connection.setInstanceFollowRedirects(false);
            JSObject headers = call.getObject("headers", new JSObject());
            for (Iterator<String> names = headers.keys(); names.hasNext(); ) {
                String name = names.next();
                connection.setRequestProperty(name, headers.getString(name));
            }
            String type = call.getString("contentType", "application/json");
            connection.setRequestProperty("Content-Type", type);
            connection.setDoOutput(true);
            JSObject data = call.getObject("data", new JSObject());
            String body = type.equals("application/x-www-form-urlencoded") ? form(data) : data.toString();
            try (OutputStream out = connection.getOutputStream()) {
                out.write(body.getBytes(StandardCharsets.UTF_8));
            }

            int status = connection.getResponseCode();
            result.put("statusCode", status);
            boolean accepted = status >= 200 && status < 300;
            JSObject answer = new JSObject(text(accepted ? connection.getInputStream() : connection.getErrorStream()));
            return accepted
                ? result.put("body", answer).put("isSuccess", true)
                : result.put("body", answer).put("error", "Refused with status " + status);
        } catch (JSONException error) {
            return result.put("error", "The answer is no JSON object");
        } catch (IOException error) {
            return result.put("error", String.valueOf(error.getMessage()));
        } finally {
            if (connection != null) connection.disconnect();
        }
    }

    private static String form(JSObject data) {
        Uri.Builder form = new Uri.Builder();
        for (Iterator<String> names = data.keys(); names.hasNext(); ) {
            String name = names.next();
            form.appendQueryParameter(name, data.getString(name));
        }
        String query = form.build().getEncodedQuery();
        return query == null ? "" : query;
    }

    private static String text(InputStream in) throws IOException {
        if (in == null) return "";
        ByteArrayOutputStream all = new ByteArrayOutputStream();
        byte[] part = new byte[8192];
        for (int count = in.read(part); count >= 0; count = in.read(part)) all.write(part, 0, count);
        return all.toString("UTF-8");
    }
}
