package de.ruvo.extras.plugins;

import java.io.UnsupportedEncodingException;
import java.net.URLDecoder;

/** What `htmlToPlainText` is in the app. */
final class PlainText {

    static String of(String html) {
        return decoded(html)
            .replaceAll(">\r?\n<", "><")
            .replaceAll("\r?\n|<br ?/?>", " ")
            .replaceAll("<[^>]*>|&[^;]+;", " ")
            .trim();
    }

    /** A "%" that encodes nothing is one. */
    private static String decoded(String text) {
        try {
            return URLDecoder.decode(text, "UTF-8");
        } catch (IllegalArgumentException | UnsupportedEncodingException error) {
            return text;
        }
    }

    private PlainText() {}
}
