namespace GameBase.UtilsExt;

/// <summary>Stored values, written to the disk at every change.</summary>
[ForScripts]
public static class CookieUtil
{
    public static void SetStringCookie(string key, string value)
    {
        Preferences.Set(key, value);
        Preferences.Save();
    }

    public static void SetIntCookie(string key, int value)
    {
        Preferences.Set(key, value);
        Preferences.Save();
    }

    public static void SetFloatCookie(string key, float value)
    {
        Preferences.Set(key, value);
        Preferences.Save();
    }

    public static string GetStringCookie(string key) => Preferences.GetText(key);

    /// <summary>`int.MinValue` for an unknown key.</summary>
    public static int GetIntCookie(string key) => Preferences.GetInt(key, int.MinValue);

    /// <summary>`float.MinValue` for an unknown key.</summary>
    public static float GetFloatCookie(string key) => Preferences.GetFloat(key, float.MinValue);

    public static bool HasCookie(string key) => Preferences.Has(key);

    public static void DelCookie(string key)
    {
        if (!Preferences.Has(key)) return;
        Preferences.Delete(key);
        Preferences.Save();
    }
}
