package androidx.core.app;

import android.content.Intent;
import android.os.Bundle;

public final class RemoteInput {
    public static native Bundle getResultsFromIntent(Intent i);

    public static final class Builder {
        public Builder(String key) {}
        public native Builder setLabel(CharSequence t);
        public native RemoteInput build();
    }
}
