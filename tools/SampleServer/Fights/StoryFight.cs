using Client;

namespace SampleServer;

/// <summary>A fight in a story. The client begins it by itself; the server hears only of its end, and gives no reward.</summary>
internal sealed class StoryFight(FightGround ground, Player player) : Fight(ground, player, Kind)
{
    public const int Stage = 2004;

    private const int Kind = 1;

    public override void Begin()
    {
    }

    public override void Receive(BaseToSC message)
    {
        if (message is m_fight_result_tos result && !IsOver) Finish(result.victory_camp == OwnCamp ? OwnCamp : OtherCamp);
    }
}
