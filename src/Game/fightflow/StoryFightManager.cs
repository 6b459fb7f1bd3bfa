/// <summary>Fights that a story shows, without the server.</summary>
public sealed class StoryFightManager : Singleton<StoryFightManager>
{
    // Gap: they are staged.

    public void StartFight(int storyFightId) { }

    public void StopFight() { }
}
