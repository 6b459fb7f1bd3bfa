/// <summary>The player's graphics settings, which scripts pass to the core.</summary>
[ForScripts]
public sealed class GameSettingData
{
    public int graphicsLevel;
    public int effectLevel = 1;
    public int enviorLevel = 1;
    public int textureLevel = 1;
    public int shadowLevel = 1;
    public int personNum;
    public int maxQualityLevel;
    public int horseLevel;
}
