package de.ruvo.extras.plugins;

import android.content.pm.PackageManager;
import android.content.pm.Signature;
import androidx.core.content.pm.PackageInfoCompat;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.security.GeneralSecurityException;
import java.security.MessageDigest;
import java.util.List;

@CapacitorPlugin(name = "com.quorvan.app_info.plugin")
public class AppInfoPlugin extends Plugin {

    /** The signing certificate's SHA-1 digest, as Google's web services want it in "X-Android-Cert". */
    @PluginMethod
    public void getBuildSignature(PluginCall call) {
        try {
            List<Signature> signatures = PackageInfoCompat.getSignatures(packages(), getContext().getPackageName());
            if (signatures.isEmpty()) {
                call.resolve();
                return;
            }
            StringBuilder digits = new StringBuilder();
            for (byte part : MessageDigest.getInstance("SHA-1").digest(signatures.get(0).toByteArray())) {
                digits.append(String.format("%02X", part));
            }
            call.resolve(Answer.of(digits.toString()));
        } catch (PackageManager.NameNotFoundException | GeneralSecurityException error) {
            call.reject("No build signature", error);
        }
    }

    @PluginMethod
    public void hasSystemFeature(PluginCall call) {
        call.resolve(Answer.of(packages().hasSystemFeature(call.getString("name", ""))));
    }

    /** On a phone with both, Google's serve the app. */
    @PluginMethod
    public void hasHuaweiServices(PluginCall call) {
        call.resolve(Answer.of(isEnabled("com.huawei.hwid") && !isEnabled("com.google.android.gms")));
    }

    private boolean isEnabled(String name) {
        try {
            return packages().getApplicationInfo(name, 0).enabled;
        } catch (PackageManager.NameNotFoundException error) {
            return false;
        }
    }

    private PackageManager packages() {
        return getContext().getPackageManager();
    }
}
