package androidx.webkit;

import android.webkit.WebSettings;

public class WebSettingsCompat {
    public static native void setPaymentRequestEnabled(WebSettings s, boolean on);
}
