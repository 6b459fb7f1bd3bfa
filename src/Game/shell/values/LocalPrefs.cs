/// <summary>Keys of the player's settings in the preferences. Apart from music and sounds, only scripts use them.</summary>
[ForScripts]
public static class LocalPrefs
{
    /// <summary>
    /// Each key is the constant's own name, through nameof, so renaming a constant also changes its
    /// key, and a value stored under the old name is no longer found.
    /// </summary>
    public const string MUSIC_BG_SET = nameof(MUSIC_BG_SET);
    public const string MUSIC_EFFECT_SET = nameof(MUSIC_EFFECT_SET);
    public const string MUSIC_VOLUME = nameof(MUSIC_VOLUME);
    public const string MAX_PERFORM_SET = nameof(MAX_PERFORM_SET);
    public const string MAX_QUALITY_SET = nameof(MAX_QUALITY_SET);
    public const string OTHER_HORSE_SET = nameof(OTHER_HORSE_SET);
    public const string SHADOW_SET = nameof(SHADOW_SET);
    public const string PERSON_NUM_SET = nameof(PERSON_NUM_SET);
    public const string GRAPHIC_QUALITY_SET = nameof(GRAPHIC_QUALITY_SET);
    public const string EFFECT_LEVEL_SET = nameof(EFFECT_LEVEL_SET);
    public const string ENVIOR_LEVEL_SET = nameof(ENVIOR_LEVEL_SET);
    public const string MODEL_LEVEL_SET = nameof(MODEL_LEVEL_SET);
    /// <summary>
    /// The mixed case of this key and the next is part of the stored name, so adapting it to the
    /// others would change the key.
    /// </summary>
    public const string FirstLogin = nameof(FirstLogin);
    public const string GameQuality = nameof(GameQuality);
}
