package de.ruvo.extras.plugins;

import android.graphics.Bitmap;
import android.graphics.BitmapFactory;
import java.io.ByteArrayOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.net.HttpURLConnection;
import java.net.URL;

/** A picture from anywhere in the web, within the limits that the app sets to all of them. */
final class OutsidePicture {

    private static final int MOST_BYTES = 20 * 1024 * 1024;
    private static final int LONGEST_SIDE = 8192;
    private static final long MOST_PIXELS = 24_000_000;
    /** A notification shows it small. */
    private static final int SHOWN_SIDE = 512;
    /** The system gives a message some twenty seconds. */
    private static final int PATIENCE = 5000;

    /** null: there is none, or none that may show. */
    static Bitmap load(String address) {
        if (!address.startsWith("https://")) {
            return null;
        }
        try {
            byte[] file = fetch(new URL(address));
            BitmapFactory.Options options = new BitmapFactory.Options();
            options.inJustDecodeBounds = true;
            BitmapFactory.decodeByteArray(file, 0, file.length, options);
            int longest = Math.max(options.outWidth, options.outHeight);
            if (longest > LONGEST_SIDE || (long) options.outWidth * options.outHeight > MOST_PIXELS) {
                return null;
            }
            options.inJustDecodeBounds = false;
            options.inSampleSize = Math.max(1, longest / SHOWN_SIDE);
            return BitmapFactory.decodeByteArray(file, 0, file.length, options);
        } catch (IOException error) {
            return null;
        }
    }

    private static byte[] fetch(URL address) throws IOException {
        HttpURLConnection connection = (HttpURLConnection) address.openConnection();
        connection.setConnectTimeout(PATIENCE);
        connection.setReadTimeout(PATIENCE);
        long end = System.currentTimeMillis() + 2 * PATIENCE;
        try (InputStream content = connection.getInputStream()) {
            ByteArrayOutputStream file = new ByteArrayOutputStream();
            byte[] part = new byte[64 * 1024];
            for (int length = content.read(part); length >= 0; length = content.read(part)) {
                file.write(part, 0, length);
                if (file.size() > MOST_BYTES || System.currentTimeMillis() > end) {
                    throw new IOException("Too much for a picture");
                }
            }
            return file.toByteArray();
        } finally {
            connection.disconnect();
        }
    }

    private OutsidePicture() {}
}
