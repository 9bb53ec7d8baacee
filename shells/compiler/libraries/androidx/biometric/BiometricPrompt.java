package androidx.biometric;

import androidx.fragment.app.Fragment;
import androidx.fragment.app.FragmentActivity;
import java.util.concurrent.Executor;

public class BiometricPrompt {
    public static final int ERROR_CANCELED = 5;
    public static final int ERROR_NEGATIVE_BUTTON = 13;
    public static final int ERROR_TIMEOUT = 3;
    public static final int ERROR_USER_CANCELED = 10;
    public BiometricPrompt(FragmentActivity a, AuthenticationCallback c) {}
    public BiometricPrompt(Fragment a, AuthenticationCallback c) {}
    public BiometricPrompt(FragmentActivity a, Executor e, AuthenticationCallback c) {}
    public BiometricPrompt(Fragment a, Executor e, AuthenticationCallback c) {}
    public native void authenticate(PromptInfo p);
    public native void authenticate(PromptInfo p, CryptoObject c);

    public static class CryptoObject {}

    public static class AuthenticationResult {}

    public abstract static class AuthenticationCallback {
        public native void onAuthenticationError(int code, CharSequence text);
        public native void onAuthenticationSucceeded(AuthenticationResult r);
    }

    public static class PromptInfo {
        public static class Builder {
            public Builder() {}
            public native PromptInfo build();
            public native Builder setAllowedAuthenticators(int a);
            public native Builder setConfirmationRequired(boolean b);
            public native Builder setDescription(CharSequence t);
            public native Builder setNegativeButtonText(CharSequence t);
            public native Builder setSubtitle(CharSequence t);
            public native Builder setTitle(CharSequence t);
        }
    }
}
