package androidx.core.content;

import android.content.ContentProvider;
import android.content.ContentValues;
import android.content.Context;
import android.database.Cursor;
import android.net.Uri;
import java.io.File;

public class FileProvider extends ContentProvider {
    public FileProvider() {}
    public FileProvider(int r) {}
    public native Cursor query(Uri a, String[] b, String c, String[] d, String e);
    public native int delete(Uri u, String s, String[] a);
    public native int update(Uri u, ContentValues v, String s, String[] a);
    public static native Uri getUriForFile(Context c, String a, File f);
}
