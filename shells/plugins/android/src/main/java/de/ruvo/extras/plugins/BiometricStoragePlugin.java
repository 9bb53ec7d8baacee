package de.ruvo.extras.plugins;

import android.content.Context;
import android.content.SharedPreferences;
import android.os.Build;
import android.security.keystore.KeyGenParameterSpec;
import android.security.keystore.KeyPermanentlyInvalidatedException;
import android.security.keystore.KeyProperties;
import android.util.Base64;
import androidx.annotation.NonNull;
import androidx.biometric.BiometricManager;
import androidx.biometric.BiometricManager.Authenticators;
import androidx.biometric.BiometricPrompt;
import androidx.core.content.ContextCompat;
import com.getcapacitor.JSObject;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.IOException;
import java.nio.charset.StandardCharsets;
import java.security.GeneralSecurityException;
import java.security.Key;
import java.security.KeyStore;
import javax.crypto.Cipher;
import javax.crypto.KeyGenerator;
import javax.crypto.spec.GCMParameterSpec;

/** Texts under a key that the phone gives out only just after the member has shown who he is. */
@CapacitorPlugin(name = "com.quorvan.biometric_storage.plugin")
public class BiometricStoragePlugin extends Plugin {

    private static final String KEYS = "AndroidKeyStore";
    private static final String CIPHER = "AES/GCM/NoPadding";
    private static final int IV_BYTES = 12;
    private static final int TAG_BITS = 128;

    private interface Work {
        Object run() throws GeneralSecurityException, IOException;
    }

    private int validitySeconds = 3;
    private boolean biometricOnly = false;

    @PluginMethod
    public void canAuthenticate(PluginCall call) {
        call.resolve(Answer.of(availability()));
    }

    private String availability() {
        switch (BiometricManager.from(getContext()).canAuthenticate(Authenticators.BIOMETRIC_STRONG)) {
            case BiometricManager.BIOMETRIC_SUCCESS:
                return "Success";
            case BiometricManager.BIOMETRIC_ERROR_HW_UNAVAILABLE:
                return "ErrorHwUnavailable";
            case BiometricManager.BIOMETRIC_ERROR_NONE_ENROLLED:
                return "ErrorNoBiometricEnrolled";
            case BiometricManager.BIOMETRIC_ERROR_NO_HARDWARE:
                return "ErrorNoHardware";
            case BiometricManager.BIOMETRIC_STATUS_UNKNOWN:
                return "ErrorStatusUnknown";
            default:
                return "ErrorUnknown";
        }
    }

    @PluginMethod
    public void init(PluginCall call) {
        JSObject options = call.getObject("options", new JSObject());
        validitySeconds = options.optInt("androidAuthenticationValidityDurationSeconds", validitySeconds);
        biometricOnly = options.optBoolean("androidBiometricOnly", biometricOnly);
        call.resolve(Answer.of(true));
    }

    @PluginMethod
    public void read(PluginCall call) {
        String name = call.getString("name", "");
        String stored = entries().getString(name, null);
        if (stored == null) call.resolve();
        else authenticate(call, () -> decrypt(name, Base64.decode(stored, Base64.NO_WRAP)));
    }

    @PluginMethod
    public void write(PluginCall call) {
        String name = call.getString("name", "");
        byte[] content = call.getString("content", "").getBytes(StandardCharsets.UTF_8);
        authenticate(call, () -> {
            String stored = Base64.encodeToString(encrypt(name, content), Base64.NO_WRAP);
            entries().edit().putString(name, stored).apply();
            return null;
        });
    }

    @PluginMethod
    public void delete(PluginCall call) {
        String name = call.getString("name", "");
        boolean found = entries().contains(name);
        try {
            forget(name);
            call.resolve(Answer.of(found));
        } catch (GeneralSecurityException | IOException | RuntimeException error) {
            call.reject("Could not delete the entry", error);
        }
    }

    private void authenticate(PluginCall call, Work work) {
        BiometricPrompt.AuthenticationCallback result = new BiometricPrompt.AuthenticationCallback() {
            @Override
            public void onAuthenticationSucceeded(@NonNull BiometricPrompt.AuthenticationResult result) {
                try {
                    call.resolve(Answer.of(work.run()));
                } catch (GeneralSecurityException | IOException | RuntimeException error) {
                    call.reject("The phone refused the key", error);
                }
            }

            @Override
            public void onAuthenticationError(int code, @NonNull CharSequence message) {
                call.reject(message.toString(), "AuthError:" + nameOf(code));
            }
        };
        getActivity().runOnUiThread(() ->
            new BiometricPrompt(getActivity(), ContextCompat.getMainExecutor(getContext()), result).authenticate(prompt(call))
        );
    }

    private static String nameOf(int error) {
        switch (error) {
            case BiometricPrompt.ERROR_USER_CANCELED:
            case BiometricPrompt.ERROR_NEGATIVE_BUTTON:
                return "UserCanceled";
            case BiometricPrompt.ERROR_CANCELED:
                return "Canceled";
            case BiometricPrompt.ERROR_TIMEOUT:
                return "Timeout";
            default:
                return "Unknown";
        }
    }

    private BiometricPrompt.PromptInfo prompt(PluginCall call) {
        JSObject texts = call.getObject("androidPromptInfo", new JSObject());
        BiometricPrompt.PromptInfo.Builder prompt = new BiometricPrompt.PromptInfo.Builder()
            .setTitle(texts.getString("title", ""))
            .setSubtitle(texts.getString("subtitle"))
            .setDescription(texts.getString("description"))
            .setConfirmationRequired(texts.optBoolean("confirmationRequired", true));
        // Where the phone's own code counts too, the system puts its own button in this place.
        return allowsCode()
            ? prompt.setAllowedAuthenticators(Authenticators.BIOMETRIC_STRONG | Authenticators.DEVICE_CREDENTIAL).build()
            : prompt
                  .setAllowedAuthenticators(Authenticators.BIOMETRIC_STRONG)
                  .setNegativeButtonText(texts.getString("negativeButton", ""))
                  .build();
    }

    /** Before Android 11, one prompt can't ask for either with a key behind it. */
    private boolean allowsCode() {
        return !biometricOnly && Build.VERSION.SDK_INT >= Build.VERSION_CODES.R;
    }

    /** Under a new key each time: the system makes old ones useless, for instance when the phone's lock changes. */
    private byte[] encrypt(String name, byte[] content) throws GeneralSecurityException {
        KeyGenParameterSpec.Builder spec = new KeyGenParameterSpec.Builder(
            name,
            KeyProperties.PURPOSE_ENCRYPT | KeyProperties.PURPOSE_DECRYPT
        )
            .setBlockModes(KeyProperties.BLOCK_MODE_GCM)
            .setEncryptionPaddings(KeyProperties.ENCRYPTION_PADDING_NONE)
            .setKeySize(256)
            .setUserAuthenticationRequired(true);
        if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.R) {
            int code = allowsCode() ? KeyProperties.AUTH_DEVICE_CREDENTIAL : 0;
            spec.setUserAuthenticationParameters(validitySeconds, KeyProperties.AUTH_BIOMETRIC_STRONG | code);
        } else {
            spec.setUserAuthenticationValidityDurationSeconds(validitySeconds);
        }
        KeyGenerator generator = KeyGenerator.getInstance(KeyProperties.KEY_ALGORITHM_AES, KEYS);
        generator.init(spec.build());
        Cipher cipher = Cipher.getInstance(CIPHER);
        cipher.init(Cipher.ENCRYPT_MODE, generator.generateKey());
        byte[] secret = cipher.doFinal(content);
        byte[] stored = new byte[IV_BYTES + secret.length];
        System.arraycopy(cipher.getIV(), 0, stored, 0, IV_BYTES);
        System.arraycopy(secret, 0, stored, IV_BYTES, secret.length);
        return stored;
    }

    private String decrypt(String name, byte[] stored) throws GeneralSecurityException, IOException {
        Key key = keys().getKey(name, null);
        try {
            if (key != null) {
                Cipher cipher = Cipher.getInstance(CIPHER);
                cipher.init(Cipher.DECRYPT_MODE, key, new GCMParameterSpec(TAG_BITS, stored, 0, IV_BYTES));
                byte[] content = cipher.doFinal(stored, IV_BYTES, stored.length - IV_BYTES);
                return new String(content, StandardCharsets.UTF_8);
            }
        } catch (KeyPermanentlyInvalidatedException error) {
            // Nobody can read this entry any more: it is as good as none.
        }
        forget(name);
        return null;
    }

    private void forget(String name) throws GeneralSecurityException, IOException {
        entries().edit().remove(name).apply();
        keys().deleteEntry(name);
    }

    private static KeyStore keys() throws GeneralSecurityException, IOException {
        KeyStore keys = KeyStore.getInstance(KEYS);
        keys.load(null);
        return keys;
    }

    private SharedPreferences entries() {
        return getContext().getSharedPreferences("BiometricStorage", Context.MODE_PRIVATE);
    }
}
