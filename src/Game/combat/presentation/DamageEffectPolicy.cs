/// <summary>How fights make the effects of their hits.</summary>
public enum DamageEffectPolicy
{
    /// <summary>A new effect for every hit.</summary>
    Default = 0,

    /// <summary>One effect for each fighter, used again.</summary>
    Recycle = 1,
}
