package de.ruvo.extras.plugins;

import android.app.Notification;
import android.app.NotificationManager;
import android.content.Context;
import android.graphics.Bitmap;
import android.graphics.BitmapFactory;
import android.net.Uri;
import android.service.notification.StatusBarNotification;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

@CapacitorPlugin(name = "com.quorvan.notifications.plugin")
public class NotificationsPlugin extends Plugin {

    @PluginMethod
    public void setPicture(PluginCall call) {
        Bitmap picture = BitmapFactory.decodeFile(Uri.parse(call.getString("uri", "")).getPath());
        if (picture != null) {
            setPicture(getContext(), call.getInt("id", 0), picture);
        }
        call.resolve();
    }

    /** Puts a picture into a notification that shows: Capacitor's own plugin knows only pictures of the app. */
    static void setPicture(Context context, int id, Bitmap picture) {
        NotificationManager manager = (NotificationManager) context.getSystemService(Context.NOTIFICATION_SERVICE);
        for (StatusBarNotification shown : manager.getActiveNotifications()) {
            if (shown.getId() == id) {
                Notification.Builder builder = Notification.Builder.recoverBuilder(context, shown.getNotification());
                // The member has heard it once.
                builder.setLargeIcon(picture).setOnlyAlertOnce(true);
                manager.notify(shown.getTag(), id, builder.build());
            }
        }
    }
}
