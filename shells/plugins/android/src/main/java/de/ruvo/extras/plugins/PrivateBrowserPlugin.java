package de.ruvo.extras.plugins;

import android.content.Intent;
import android.net.Uri;
import androidx.browser.customtabs.CustomTabsClient;
import androidx.browser.customtabs.CustomTabsIntent;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.CapacitorPlugin;
import java.util.Collections;

/** A tab of the member's browser that forgets all when it closes. */
@CapacitorPlugin(name = "com.quorvan.private_browser.plugin")
public class PrivateBrowserPlugin extends Plugin {

    @PluginMethod
    public void openUrl(PluginCall call) {
        String browser = CustomTabsClient.getPackageName(getContext(), Collections.emptyList());
        if (browser == null || !CustomTabsClient.isEphemeralBrowsingSupported(getContext(), browser)) {
            call.reject("No browser here opens private tabs");
            return;
        }
        CustomTabsIntent tab = new CustomTabsIntent.Builder().setEphemeralBrowsingEnabled(true).build();
        tab.intent.setPackage(browser);
        getActivity().runOnUiThread(() -> {
            tab.launchUrl(getActivity(), Uri.parse(call.getString("url", "")));
            call.resolve(Answer.of(true));
        });
    }

    /** The tab lies over the app's own activity: to show that one again closes it. */
    @PluginMethod
    public void closeUrl(PluginCall call) {
        Intent app = new Intent(getContext(), getActivity().getClass());
        app.addFlags(Intent.FLAG_ACTIVITY_CLEAR_TOP | Intent.FLAG_ACTIVITY_SINGLE_TOP);
        getActivity().startActivity(app);
        call.resolve(Answer.of(true));
    }
}
