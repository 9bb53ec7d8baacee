package com.google.android.gms.tasks;

import android.app.Activity;
import java.util.concurrent.Executor;

public abstract class Task<T> {
    public abstract Task<T> addOnFailureListener(OnFailureListener l);
    public abstract Task<T> addOnFailureListener(Activity a, OnFailureListener l);
    public abstract Task<T> addOnFailureListener(Executor e, OnFailureListener l);
}
