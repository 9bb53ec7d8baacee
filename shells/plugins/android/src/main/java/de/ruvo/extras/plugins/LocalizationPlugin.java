package de.ruvo.extras.plugins;

import android.app.LocaleManager;
import android.os.Build;
import android.os.LocaleList;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;

@CapacitorPlugin(name = "com.quorvan.localization.plugin")
public class LocalizationPlugin extends Plugin {

    /** Before Android 13, an app has no language of its own. */
    @PluginMethod
    public void setLocale(PluginCall call) {
        boolean can = Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU;
        if (can) {
            LocaleList languages = LocaleList.forLanguageTags(call.getString("locale", "").replace('_', '-'));
            getContext().getSystemService(LocaleManager.class).setApplicationLocales(languages);
        }
        call.resolve(Answer.of(can));
    }
}
