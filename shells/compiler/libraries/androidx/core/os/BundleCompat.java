package androidx.core.os;

import android.os.Bundle;

public final class BundleCompat {
    public static native <T> T getParcelable(Bundle b, String key, Class<T> type);
}
