package de.ruvo.extras.plugins;

import android.app.Activity;
import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.os.Bundle;
import androidx.activity.result.ActivityResult;
import androidx.core.content.ContextCompat;
import androidx.core.os.BundleCompat;
import com.getcapacitor.Plugin;
import com.getcapacitor.PluginCall;
import com.getcapacitor.PluginMethod;
import com.getcapacitor.annotation.ActivityCallback;
import com.getcapacitor.annotation.CapacitorPlugin;
import com.google.android.gms.auth.api.phone.SmsRetriever;

/** Reads the one text message that brings a code, once the member has allowed it. The app may read no others. */
@CapacitorPlugin(name = "com.quorvan.received_code.plugin")
public class ReceivedCodePlugin extends Plugin {

    private BroadcastReceiver receiver;
    private PluginCall waiting;

    /** Answers with the next message that holds a code; with nothing when none comes, or the member says no. */
    @PluginMethod
    public void waitForMessage(PluginCall call) {
        stopWaiting();
        waiting = call;
        receiver = new BroadcastReceiver() {
            @Override
            public void onReceive(Context context, Intent news) {
                Bundle told = news.getExtras();
                // Without a question the time is over.
                Intent question =
                    told == null ? null : BundleCompat.getParcelable(told, SmsRetriever.EXTRA_CONSENT_INTENT, Intent.class);
                if (question == null) {
                    stopWaiting();
                    return;
                }
                waiting = null;
                stopWaiting();
                startActivityForResult(call, question, "takeMessage");
            }
        };
        // Only Google's services may send it.
        ContextCompat.registerReceiver(
            getContext(),
            receiver,
            new IntentFilter(SmsRetriever.SMS_RETRIEVED_ACTION),
            SmsRetriever.SEND_PERMISSION,
            null,
            ContextCompat.RECEIVER_EXPORTED
        );
        // A phone without Google's services has none to ask.
        SmsRetriever.getClient(getContext()).startSmsUserConsent(null).addOnFailureListener((error) -> {
            if (waiting == call) {
                stopWaiting();
            }
        });
    }

    /** The code is no longer asked for: the member hears nothing of a message that comes now. */
    @PluginMethod
    public void stop(PluginCall call) {
        stopWaiting();
        call.resolve();
    }

    @Override
    protected void handleOnDestroy() {
        stopWaiting();
    }

    @ActivityCallback
    private void takeMessage(PluginCall call, ActivityResult result) {
        Intent answer = result.getData();
        String message = answer == null ? null : answer.getStringExtra(SmsRetriever.EXTRA_SMS_MESSAGE);
        if (result.getResultCode() == Activity.RESULT_OK && message != null) {
            call.resolve(Answer.of(message));
        } else {
            call.resolve();
        }
    }

    private void stopWaiting() {
        if (receiver != null) {
            getContext().unregisterReceiver(receiver);
            receiver = null;
        }
        if (waiting != null) {
            waiting.resolve();
            waiting = null;
        }
    }
}
