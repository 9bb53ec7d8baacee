package org.json;

import java.util.Iterator;
import java.util.Map;

public class JSONObject {
    public JSONObject() {}
    public JSONObject(Map copy) {}
    public JSONObject(String json) throws JSONException {}
    public JSONObject(JSONObject copy, String[] names) throws JSONException {}
    public native int length();
    public native JSONObject put(String n, boolean v) throws JSONException;
    public native JSONObject put(String n, double v) throws JSONException;
    public native JSONObject put(String n, int v) throws JSONException;
    public native JSONObject put(String n, long v) throws JSONException;
    public native JSONObject put(String n, Object v) throws JSONException;
    public native Object remove(String n);
    public native boolean isNull(String n);
    public native boolean has(String n);
    public native Object opt(String n);
    public native Iterator<String> keys();
    public native JSONArray names();
    public native boolean getBoolean(String n) throws JSONException;
    public native boolean optBoolean(String n);
    public native boolean optBoolean(String n, boolean d);
    public native double getDouble(String n) throws JSONException;
    public native int getInt(String n) throws JSONException;
    public native int optInt(String n);
    public native int optInt(String n, int d);
    public native long getLong(String n) throws JSONException;
    public native long optLong(String n);
    public native long optLong(String n, long d);
    public native String getString(String n) throws JSONException;
    public native String optString(String n);
    public native String optString(String n, String d);
    public native JSONArray getJSONArray(String n) throws JSONException;
    public native JSONArray optJSONArray(String n);
    public native JSONObject getJSONObject(String n) throws JSONException;
    public native JSONObject optJSONObject(String n);
    public native Object get(String n) throws JSONException;
    public native String toString(int i) throws JSONException;
}
