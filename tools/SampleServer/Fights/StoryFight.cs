using Client;

namespace SampleServer;

/// <summary>A fight out of a story, which the client begins by itself: the server first hears of it by its end, and gives nothing for it.</summary>
internal sealed class StoryFight(FightGround ground, Player player) : Fight(ground, player, Kind)
{
    public const int Stage = 2004;

    private const int Kind = 1;

    public override void Begin()
    {
    }

    public override void Hear(BaseToSC message)
    {
        if (message is m_fight_result_tos result && !IsOver) Finish(result.victory_camp == OwnCamp ? OwnCamp : OtherCamp);
    }
}
