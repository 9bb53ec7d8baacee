package de.ruvo.extras.plugins;

import android.app.ActivityManager;
import android.app.ActivityManager.RunningAppProcessInfo;
import android.content.Intent;
import android.os.Bundle;
import android.util.Log;
import androidx.annotation.NonNull;
import com.google.firebase.messaging.RemoteMessage;
import io.capawesome.capacitorjs.plugins.firebase.messaging.MessagingService;
import java.text.ParseException;
import java.util.ArrayList;
import org.json.JSONException;

/**
 * While the app isn't open, the system shows messages itself. Old platforms write their texts with escapes, which it
 * would show as they are: such a message the app shows, also when it has been ended.
 */
public class MessagesService extends MessagingService {

    private static final String OURS = "shown_by_app";

    @Override
    public void handleIntent(Intent intent) {
        Bundle message = intent.getExtras();
        if (message != null && !isOpen() && OldMessage.hasEscapes(message::getString)) {
            // Without texts, Firebase leaves a message to `onMessageReceived`.
            for (String key : new ArrayList<>(message.keySet())) {
                if (key.startsWith("gcm.")) {
                    intent.removeExtra(key);
                }
            }
            intent.putExtra(OURS, "true");
        }
        super.handleIntent(intent);
    }

    @Override
    public void onMessageReceived(@NonNull RemoteMessage message) {
        if (!message.getData().containsKey(OURS)) {
            super.onMessageReceived(message);
            return;
        }
        try {
            new OldMessage(message.getData()).show(this);
        } catch (JSONException | ParseException | RuntimeException error) {
            Log.w("MessagesService", "A message can't be shown", error);
        }
    }

    private static boolean isOpen() {
        RunningAppProcessInfo process = new RunningAppProcessInfo();
        ActivityManager.getMyMemoryState(process);
        return process.importance == RunningAppProcessInfo.IMPORTANCE_FOREGROUND;
    }
}
