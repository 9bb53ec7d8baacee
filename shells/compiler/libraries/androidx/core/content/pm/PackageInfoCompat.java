package androidx.core.content.pm;

import android.content.pm.PackageManager;
import android.content.pm.Signature;
import java.util.List;

public final class PackageInfoCompat {
    public static native List<Signature> getSignatures(PackageManager p, String name) throws PackageManager.NameNotFoundException;
}
