package androidx.core.app;

import android.app.Notification;
import android.app.PendingIntent;
import android.content.Context;
import android.graphics.Bitmap;
import android.net.Uri;

public class NotificationCompat {
    public static final int PRIORITY_HIGH = 1;
    public static final int PRIORITY_DEFAULT = 0;
    public static final int VISIBILITY_PRIVATE = 0;
    public static final int VISIBILITY_PUBLIC = 1;

    public static abstract class Style {}

    public static class BigTextStyle extends Style {
        public native BigTextStyle bigText(CharSequence t);
        public native BigTextStyle setSummaryText(CharSequence t);
        public native BigTextStyle setBigContentTitle(CharSequence t);
    }

    public static class InboxStyle extends Style {
        public native InboxStyle addLine(CharSequence t);
        public native InboxStyle setSummaryText(CharSequence t);
        public native InboxStyle setBigContentTitle(CharSequence t);
    }

    public static class BigPictureStyle extends Style {}

    public static class Action {
        public static final class Builder {
            public Builder(int icon, CharSequence t, PendingIntent i) {}
            public native Builder addRemoteInput(RemoteInput r);
            public native Action build();
        }
    }

    public static class Builder {
        public Builder(Context c, String channel) {}
        public native Builder setContentTitle(CharSequence x);
        public native Builder setContentText(CharSequence x);
        public native Builder setSubText(CharSequence x);
        public native Builder setAutoCancel(boolean x);
        public native Builder setOngoing(boolean x);
        public native Builder setPriority(int x);
        public native Builder setGroupSummary(boolean x);
        public native Builder setNumber(int x);
        public native Builder setStyle(Style x);
        public native Builder setSound(Uri x);
        public native Builder setDefaults(int x);
        public native Builder setGroup(String x);
        public native Builder setVisibility(int x);
        public native Builder setOnlyAlertOnce(boolean x);
        public native Builder setSmallIcon(int x);
        public native Builder setLargeIcon(Bitmap x);
        public native int getColor();
        public native Builder setColor(int x);
        public native Builder addAction(Action x);
        public native Builder setDeleteIntent(PendingIntent x);
        public native Builder setContentIntent(PendingIntent x);
        public native Notification build();
    }
}
