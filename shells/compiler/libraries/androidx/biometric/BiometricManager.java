package androidx.biometric;

import android.content.Context;

public class BiometricManager {
    public static final int BIOMETRIC_ERROR_HW_UNAVAILABLE = 1;
    public static final int BIOMETRIC_ERROR_NONE_ENROLLED = 11;
    public static final int BIOMETRIC_ERROR_NO_HARDWARE = 12;
    public static final int BIOMETRIC_STATUS_UNKNOWN = -1;
    public static final int BIOMETRIC_SUCCESS = 0;
    public static native BiometricManager from(Context c);
    public native int canAuthenticate(int a);

    public interface Authenticators {
        int BIOMETRIC_STRONG = 15;
        int DEVICE_CREDENTIAL = 32768;
    }
}
