namespace MORV.EntityExt;

/// <summary>The reasons for a flash of a model's materials. The reason with the highest number wins.</summary>
public static class AvatarFlashMainType
{
    public const int Hit = 1;
    public const int Buff = 2;
    public const int Burn = 3;
}

/// <summary>First the colours of elements, then the flashes that change the whole model.</summary>
public static class AvatarFlashType
{
    public const int Normal = 0;
    public const int Poison = 1;
    public const int Fire = 2;
    public const int Ice = 3;
    public const int Lightning = 4;
    public const int Purple = 5;
    public const int Berserker = 6;
    public const int Petrify = 7;
    public const int Golden = 8;
    public const int Burn = 99;
}

/// <summary>
/// The flash of one material. It continues on another material if that replaces the first one, even after a time without any.
/// </summary>
internal sealed class AvatarFlash
{
    private AvatarFlashKind? kind;
    private Material? mat;
    private int mainType, type;
    private float time, tick;
    private bool endsItself;

    private float Share => time > 0 ? Math.Clamp(1 - tick / time, 0, 1) : 1;

    /// <summary>An equal flash restarts; one with a lower reason is ignored.</summary>
    public void Start(Material? material, int newMainType, int newType, float duration, bool autoClear)
    {
        if (kind is not null && mainType > newMainType) return;
        if (mainType != newMainType || type != newType) Stop();
        (mainType, type, time, tick, endsItself) = (newMainType, newType, duration, duration, autoClear);
        kind = AvatarFlashKind.Of(newType);
        MoveTo(material);
    }

    public void Stop()
    {
        MoveTo(null);
        kind = null;
    }

    public void Stop(int ofMainType, int ofType)
    {
        if (mainType == ofMainType && type == ofType) Stop();
    }

    /// <summary>Moves the flash to another material, and restores the old one.</summary>
    public void MoveTo(Material? material)
    {
        if (mat != material && mat.Exists()) kind?.Clear(mat);
        mat = material;
        if (mat is null || kind is null) return;
        kind.Apply(mat, type);
        kind.Update(mat, Share, endsItself);
    }

    public void OnUpdate(float deltaTime)
    {
        if (kind is null) return;
        if (tick > 0)
        {
            tick = Math.Max(tick - deltaTime, 0);
            if (mat is not null) kind.Update(mat, Share, endsItself);
        }
        if (tick <= 0 && endsItself) Stop();
    }
}

/// <summary>The change that a flash makes to a material.</summary>
internal abstract class AvatarFlashKind
{
    private static readonly AvatarFlashKind Hit = new AvatarFlash_Hit();
    private static readonly AvatarFlashKind Petrify = new AvatarFlash_Petrify();
    private static readonly AvatarFlashKind Burn = new AvatarFlash_Burn();

    public static AvatarFlashKind? Of(int type) => type switch
    {
        AvatarFlashType.Petrify => Petrify,
        AvatarFlashType.Burn => Burn,
        >= AvatarFlashType.Normal and <= AvatarFlashType.Golden => Hit,
        _ => null,
    };

    public abstract void Apply(Material mat, int type);

    public abstract void Clear(Material mat);

    /// <param name="share">The share of the flash's time that has passed.</param>
    /// <param name="endsWhole">Whether the model is fully visible at the end of the flash.</param>
    public virtual void Update(Material mat, float share, bool endsWhole) { }
}

/// <summary>Coloured light, with a colour for each element.</summary>
internal sealed class AvatarFlash_Hit : AvatarFlashKind
{
    /// <summary>The last number of each colour is the intensity.</summary>
    private static readonly Vector4[] Colors =
    [
        new(1, 0.89f, 0.69f, 1.37f), new(0, 0.639f, 0.059f, 1.2f), new(0.839f, 0.314f, 0.161f, 1.03f),
        new(0.282f, 0.576f, 0.984f, 1.35f), new(0.537f, 0.51f, 0.914f, 1.03f), new(0.69f, 0.337f, 1, 1.35f),
        new(1, 0, 0, 0.1f), default, new(0.9f, 1, 0, 0.1f),
    ];

    public override void Apply(Material mat, int type)
    {
        var color = Colors[type];
        mat.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_FLASH, true);
        mat.Set(ShaderManager.Instance.SHADER_ID_FLASH_COLOR, color with { W = 1 });
        mat.Set(ShaderManager.Instance.SHADER_ID_FLASH_INTENSITY, color.W);
    }

    /// <summary>Shaders may have a variant for the flash, or only look at its intensity.</summary>
    public override void Clear(Material mat)
    {
        mat.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_FLASH, false);
        mat.Set(ShaderManager.Instance.SHADER_ID_FLASH_INTENSITY, 0f);
    }
}

internal sealed class AvatarFlash_Petrify : AvatarFlashKind
{
    public override void Apply(Material mat, int type) => mat.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_PETRIFY, true);

    public override void Clear(Material mat) => mat.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_PETRIFY, false);
}

/// <summary>Burns a dying entity away, or, in reverse, lets a new one appear.</summary>
internal sealed class AvatarFlash_Burn : AvatarFlashKind
{
    public override void Apply(Material mat, int type)
    {
        var shaders = ShaderManager.Instance;
        mat.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN, true);
        mat.Set(shaders.SHADER_ID_BURN_MASK, shaders.Global_Burn_Map);
        mat.Set(shaders.SHADER_ID_BURN_COLOR, shaders.Global_Burn_Color);
    }

    public override void Update(Material mat, float share, bool endsWhole) =>
        mat.Set(ShaderManager.Instance.SHADER_ID_BURN_CUTOUT, endsWhole ? 1 - share : share);

    /// <summary>The figure's shader looks at the keyword, that of its shadow at the share.</summary>
    public override void Clear(Material mat)
    {
        mat.SetKeyword(ShaderManager.SHADER_KEY_CHARACTER_BURN, false);
        mat.Set(ShaderManager.Instance.SHADER_ID_BURN_CUTOUT, 0f);
    }
}
