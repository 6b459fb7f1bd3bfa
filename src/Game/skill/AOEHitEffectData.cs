/*
 * Holds the settings of a hit's effect, sound and time scale as plain fields, which VisitFields
 * hands by reference to a JsonFields visitor, so that the visitor can replace their values.
 */
namespace MORV.EntityExt;

/// <summary>The effects and sounds of a hit.</summary>
public struct AOEHitEffectData
{
    public bool hasHitEffect;
    public int hitEffectId;
    public float hitEffectPlayTime;
    public int hitEffectAngle;
    public bool hasBreakBleed;
    public bool hasHitSound;
    public int hitSoundId;
    public bool hasTimeScale;
    public float timeScaleDuration;
    public float timeScale;
    public int attackType;

    /// <summary>
    /// The names are literals, so renaming a field keeps its JSON name, and a new field takes part
    /// only with a line here. On a copy of this struct, the call changes only the copy.
    /// </summary>
    public void VisitFields(JsonFields fields)
    {
        fields.Value("hasHitEffect", ref hasHitEffect);
        fields.Value("hitEffectId", ref hitEffectId, typeof(Effect));
        fields.Value("hitEffectPlayTime", ref hitEffectPlayTime);
        fields.Value("hitEffectAngle", ref hitEffectAngle);
        fields.Value("hasBreakBleed", ref hasBreakBleed, missing: true);
        fields.Value("hasHitSound", ref hasHitSound);
        fields.Value("hitSoundId", ref hitSoundId, typeof(ConfigSerDataAudio));
        fields.Value("hasTimeScale", ref hasTimeScale);
        fields.Value("timeScaleDuration", ref timeScaleDuration);
        fields.Value("timeScale", ref timeScale);
        fields.Value("attackType", ref attackType);
    }
}
