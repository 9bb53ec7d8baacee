package androidx.core.content;

import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.os.Handler;
import java.util.concurrent.Executor;

public class ContextCompat {
    public static final int RECEIVER_EXPORTED = 2;
    public static native Executor getMainExecutor(Context c);
    public static native Intent registerReceiver(Context c, BroadcastReceiver r, IntentFilter f, int flags);
    public static native Intent registerReceiver(Context c, BroadcastReceiver r, IntentFilter f, String permission, Handler h, int flags);
}
