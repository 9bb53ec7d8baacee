package de.ruvo.extras.plugins;

import android.content.Context;
import android.content.pm.PackageManager;
import android.content.pm.Signature;
import androidx.core.content.pm.PackageInfoCompat;
import androidx.webkit.WebSettingsCompat;
import androidx.webkit.WebViewFeature;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.io.File;
import java.io.IOException;
import java.security.GeneralSecurityException;
import java.security.KeyStore;
import java.security.MessageDigest;
import java.util.Collections;
import java.util.List;
import java.util.regex.Pattern;

@CapacitorPlugin(name = "com.quorvan.app_info.plugin")
public class AppInfoPlugin extends Plugin {

    /** A web view pays with Google Pay only if its app allows it. */
    @Override
    public void load() {
        if (WebViewFeature.isFeatureSupported(WebViewFeature.PAYMENT_REQUEST)) {
            WebSettingsCompat.setPaymentRequestEnabled(getBridge().getWebView().getSettings(), true);
        }
    }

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

    /**
     * Removes what an earlier generation of the app has left, under whatever names: secrets, preferences and folders of
     * its own. The app's files and its cache are within reach of the page, which removes them itself.
     */
    @PluginMethod
    public void forgetEarlierApp(PluginCall call) {
        try {
            KeyStore keys = KeyStore.getInstance("AndroidKeyStore");
            keys.load(null);
            for (String name : Collections.list(keys.aliases())) {
                keys.deleteEntry(name);
            }
            File data = new File(getContext().getApplicationInfo().dataDir);
            for (File file : entries(new File(data, "shared_prefs"))) {
                String name = file.getName().replaceFirst("\\.xml(\\.bak)?$", "");
                // Whoever has them open already must not write them back.
                if (!getContext().getSharedPreferences(name, Context.MODE_PRIVATE).edit().clear().commit()) {
                    throw new IOException(name);
                }
            }
            for (File folder : entries(data)) {
                if (folder.getName().startsWith("app_") && !IN_USE.matcher(folder.getName()).find()) {
                    delete(folder);
                }
            }
            call.resolve();
        } catch (GeneralSecurityException | IOException error) {
            call.reject("Something of the earlier app is left", error);
        }
    }

    /** The web view's own, in which this page lives. */
    private static final Pattern IN_USE = Pattern.compile("webview|textures");

    private static File[] entries(File folder) {
        File[] found = folder.listFiles();
        return found == null ? new File[0] : found;
    }

    private static void delete(File file) throws IOException {
        for (File entry : entries(file)) {
            delete(entry);
        }
        if (!file.delete()) {
            throw new IOException(file.getName());
        }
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
