package de.ruvo.extras.plugins;

import android.content.Context;
import android.graphics.Bitmap;
import com.capacitorjs.plugins.localnotifications.LocalNotification;
import com.capacitorjs.plugins.localnotifications.LocalNotificationManager;
import com.capacitorjs.plugins.localnotifications.NotificationAction;
import com.capacitorjs.plugins.localnotifications.NotificationStorage;
import com.getcapacitor.CapConfig;
import com.getcapacitor.JSArray;
import com.getcapacitor.JSObject;
import java.text.ParseException;
import java.util.Collections;
import java.util.Map;
import java.util.function.UnaryOperator;
import java.util.regex.Pattern;
import org.json.JSONArray;
import org.json.JSONException;
import org.json.JSONObject;

/** A message of an old platform: what it shows lies as JSON in its data. */
final class OldMessage {

    private static final Pattern ESCAPE = Pattern.compile("%[0-9A-Fa-f]{2}");
    private final Map<String, String> data;
    private final JSONObject payload;

    OldMessage(Map<String, String> data) throws JSONException {
        this.data = data;
        payload = new JSONObject(data.get("data"));
    }

    /** Whether the system would show escapes that the app can read. `message` gives a push message's values by name. */
    static boolean hasEscapes(UnaryOperator<String> message) {
        if (message.apply("id") == null || message.apply("data") == null) {
            return false;
        }
        try {
            new JSONObject(message.apply("data"));
        } catch (JSONException error) {
            return false;
        }
        for (String name : new String[] { "gcm.n.title", "gcm.notification.title", "gcm.n.body", "gcm.notification.body" }) {
            String text = message.apply(name);
            if (text != null && ESCAPE.matcher(text).find()) {
                return true;
            }
        }
        return false;
    }

    /** As the open app does, by the same plugin: so a tap reaches the app in the same way. */
    void show(Context context) throws JSONException, ParseException {
        int id = number(payload.optString("id"));
        NotificationStorage storage = new NotificationStorage(context);
        JSObject notification = new JSObject()
            .put("id", id)
            .put("title", PlainText.of(payload.optString("title")))
            .put("body", PlainText.of(payload.optString("content")))
            .put("channelId", "notifications_channel")
            .put("autoCancel", true)
            .put("extra", new JSObject().put("payload", new JSONObject(data).toString()));
        JSArray buttons = buttons();
        if (buttons.length() > 0) {
            String type = "buttons_" + id;
            JSArray types = new JSArray();
            types.put(new JSObject().put("id", type).put("actions", buttons));
            storage.writeActionGroup(NotificationAction.Companion.buildTypes(types));
            notification.put("actionTypeId", type);
        }
        new LocalNotificationManager(storage, null, context, CapConfig.loadDefault(context)).schedule(
            null,
            Collections.singletonList(LocalNotification.Companion.buildNotificationFromJSObject(notification))
        );
        Bitmap picture = OutsidePicture.load(payload.optString("image_url"));
        if (picture != null) {
            NotificationsPlugin.setPicture(context, id, picture);
        }
    }

    private JSArray buttons() {
        JSArray buttons = new JSArray();
        JSONArray actions = payload.optJSONArray("actions");
        for (int at = 0; actions != null && at < actions.length(); at++) {
            JSONObject action = actions.optJSONObject(at);
            if (action != null) {
                buttons.put(new JSObject().put("id", action.optString("action")).put("title", action.optString("title")));
            }
        }
        return buttons;
    }

    private static int number(String id) {
        try {
            return Integer.parseInt(id);
        } catch (NumberFormatException error) {
            return 0;
        }
    }
}
