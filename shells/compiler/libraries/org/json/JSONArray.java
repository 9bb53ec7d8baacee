package org.json;

import java.util.Collection;

public class JSONArray {
    public JSONArray() {}
    public JSONArray(Collection copy) {}
    public JSONArray(String json) throws JSONException {}
    public JSONArray(Object array) throws JSONException {}
    public native int length();
    public native JSONArray put(boolean v);
    public native JSONArray put(int v);
    public native JSONArray put(long v);
    public native JSONArray put(double v) throws JSONException;
    public native JSONArray put(Object v);
    public native JSONArray put(int i, Object v) throws JSONException;
    public native boolean isNull(int i);
    public native Object opt(int i);
    public native Object get(int i) throws JSONException;
    public native Object remove(int i);
    public native boolean getBoolean(int i) throws JSONException;
    public native boolean optBoolean(int i);
    public native double getDouble(int i) throws JSONException;
    public native int getInt(int i) throws JSONException;
    public native int optInt(int i);
    public native long getLong(int i) throws JSONException;
    public native long optLong(int i);
    public native String getString(int i) throws JSONException;
    public native String optString(int i);
    public native JSONArray getJSONArray(int i) throws JSONException;
    public native JSONArray optJSONArray(int i);
    public native JSONObject getJSONObject(int i) throws JSONException;
    public native JSONObject optJSONObject(int i);
}
