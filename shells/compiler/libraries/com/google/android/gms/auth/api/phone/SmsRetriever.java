package com.google.android.gms.auth.api.phone;

import android.app.Activity;
import android.content.Context;

public final class SmsRetriever {
    public static final String EXTRA_CONSENT_INTENT = "a";
    public static final String EXTRA_SMS_MESSAGE = "b";
    public static final String SMS_RETRIEVED_ACTION = "d";
    public static final String SEND_PERMISSION = "e";
    public static native SmsRetrieverClient getClient(Activity a);
    public static native SmsRetrieverClient getClient(Context c);
}
