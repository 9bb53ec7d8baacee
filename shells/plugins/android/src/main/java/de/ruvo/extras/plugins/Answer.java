package de.ruvo.extras.plugins;

import com.getcapacitor.JSObject;

/** All plugins here answer with one value, or none. */
final class Answer {

    static JSObject of(Object value) {
        return new JSObject().put("value", value);
    }

    private Answer() {}
}
