namespace Tours.Scenes;

/// <summary>Fighters that an AI moves.</summary>
internal static class AiScenes
{
    private const int Gate = 1;

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        new("pack", BuildPack), new("gate", BuildGate), new("alone", BuildAlone),
        new("partner", BuildPartner), new("partners", BuildPartners),
    ];

    /// <summary>
    /// Two monsters and, far away, the hero, with the court's wall between them, which is open only in its middle.
    /// </summary>
    private static void BuildPack()
    {
        Arena.Open();
        ScenesManager.Instance.currentScene!.SetSceneWallSwitch(Gate, false);
        Arena.LookAt(new Vector3(2.5f, 0, -2.5f), 13, 50);
        foreach (var place in new Vector3[] { new(4, 0, -5), new(2.5f, 0, -3.5f) })
        {
            var sprout = Arena.AddMonster(Arena.Sprout, place);
            Arena.AwaitBirth(sprout);
            Arena.GiveAi(sprout, group: 7);
        }
        Arena.AwaitBirth(Arena.AddHero(new Vector3(5.5f, 0, -21), face: 0));
    }

    /// <summary>Two partners of the hero fight an idle monster from both sides.</summary>
    private static void BuildPartners()
    {
        Arena.Open();
        var victim = Arena.AddMonster(Arena.OldSprout, Vector3.Zero, 90);
        Arena.AwaitBirth(victim);
        Arena.After(0.5f, () => victim.SetCurrHpValue(victim.MaxHp), again: true);
        Arena.AddPartner(new Vector3(2.4f, 0, 0), -90, 2);
        Arena.AddPartner(new Vector3(-2.4f, 0, 0), 90, 3);
    }

    /// <summary>The hero before the court's gate, which is shut at first.</summary>
    private static void BuildGate()
    {
        Arena.Open();
        Arena.LookAt(new Vector3(0, 0, -2.5f), 13, 50);
        Arena.AwaitBirth(Arena.AddHero(new Vector3(1, 0, -13), face: 0));
    }

    /// <summary>The hero among idle monsters, with the fight's panel.</summary>
    private static void BuildAlone()
    {
        var record = Arena.RecordOf(Arena.HeroId, "沈青锋");
        record.props_1![0].value = 1000000;
        Arena.Open(players: record);
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
        Arena.AwaitBirth(EntityManager.Instance.EntityRole!);
        foreach (var x in new[] { -2.5f, 2.5f }) Arena.AwaitBirth(Arena.AddMonster(Arena.OldSprout, new Vector3(x, 0, 2)));
    }

    /// <summary>The hero beside one monster, and a partner with an AI beside another.</summary>
    private static void BuildPartner()
    {
        var partner = Arena.RecordOf(2, "阿竹");
        (partner.ai_type, partner.hero_type, partner.owner_id) = (1, 1, Arena.HeroId);
        Arena.Open(11, 42, Arena.RecordOf(Arena.HeroId, "沈青锋"), partner);
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
        foreach (var x in new[] { -4, 4 })
        {
            var monster = Arena.AddMonster(Arena.OldSprout, new Vector3(x, 0, 0));
            Arena.AwaitBirth(monster);
            (monster.Charactor.mData!.MaxHp, monster.Charactor.mData.CurHp) = (100000, 100000);
        }
        (EntityManager.Instance.EntityRole!.position, EntityManager.Instance.GetUpdateEntity(2)!.position) =
            (Arena.Middle + new Vector3(2.4f, 0.3f, 0), Arena.Middle + new Vector3(-2.4f, 0.3f, 0));
    }
}
