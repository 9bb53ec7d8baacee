package org.json;

public class JSONTokener {
    public JSONTokener(String s) {}
    public native Object nextValue() throws JSONException;
}
