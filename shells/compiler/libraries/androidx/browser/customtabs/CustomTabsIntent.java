package androidx.browser.customtabs;

import android.content.Context;
import android.content.Intent;
import android.net.Uri;

public final class CustomTabsIntent {
    public final Intent intent = null;
    public native void launchUrl(Context c, Uri u);

    public static final class Builder {
        public Builder() {}
        public native Builder setEphemeralBrowsingEnabled(boolean on);
        public native CustomTabsIntent build();
    }
}
