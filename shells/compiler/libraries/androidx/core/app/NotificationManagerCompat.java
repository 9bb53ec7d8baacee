package androidx.core.app;

import android.app.Notification;
import android.content.Context;

public final class NotificationManagerCompat {
    public static native NotificationManagerCompat from(Context c);
    public native boolean areNotificationsEnabled();
    public native void cancel(int id);
    public native void cancelAll();
    public native void cancel(String tag, int id);
    public native void notify(int id, Notification n);
    public native void notify(String tag, int id, Notification n);
}
