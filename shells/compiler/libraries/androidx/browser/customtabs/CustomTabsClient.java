package androidx.browser.customtabs;

import android.content.Context;
import java.util.List;

public class CustomTabsClient {
    public static native String getPackageName(Context c, List<String> names);
    public static native String getPackageName(Context c, List<String> names, boolean ignoreDefault);
    public static native boolean isEphemeralBrowsingSupported(Context c, String provider);
}
