package androidx.webkit;

public class WebViewFeature {
    public static final String PAYMENT_REQUEST = "PAYMENT_REQUEST";
    public static native boolean isFeatureSupported(String name);
}
