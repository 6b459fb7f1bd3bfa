namespace Engine;

/// <summary>How a pass combines its pixels with the existing ones. The numbers are the graphics card's.</summary>
internal record struct DrawState
{
    public const int Zero = 0, One = 1, SourceAlpha = 0x0302, OneMinusSourceAlpha = 0x0303, DestinationColor = 0x0306;
    public const int Never = 0x0200, Less = 0x0201, Equal = 0x0202, LessEqual = 0x0203, Greater = 0x0204, Always = 0x0207;
    public const int Keep = 0x1E00, Replace = 0x1E01, Increase = 0x1E02, Decrease = 0x1E03;
    public const int Front = 0x0404, Back = 0x0405;

    public int BlendSource = One, BlendTarget = Zero;

    /// <summary>Blending of the target's alpha. Transparent objects leave it unchanged, so that pictures stay opaque.</summary>
    public int AlphaSource = One, AlphaTarget = Zero;

    public int DepthTest = LessEqual;
    public bool DepthWrite = true;

    /// <summary>The side that isn't drawn; 0 for none.</summary>
    public int Cull = Back;

    /// <summary>Red, green, blue and alpha from the lowest bit up.</summary>
    public int Colors = 0b1111;

    public int StencilTest = Always, StencilPass = Keep;
    public byte StencilValue;

    /// <summary>Whether a pixel's transparency sets how many of its samples are covered.</summary>
    public bool AlphaCovers;

    public float DepthSlope, DepthOffset;

    public DrawState() { }

    public readonly bool Blends => BlendSource != One || BlendTarget != Zero;

    public readonly bool UsesStencil => StencilTest != Always || StencilPass != Keep;
}
