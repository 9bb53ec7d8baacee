package com.google.firebase.messaging;

import android.app.Service;
import android.content.Intent;

public class FirebaseMessagingService extends Service {
    public native void handleIntent(Intent i);
    public native void onMessageReceived(RemoteMessage m);
}
