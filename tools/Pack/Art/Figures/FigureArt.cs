namespace Pack.Art.Figures;

/// <summary>All figures that tables refer to by a model id.</summary>
internal static class FigureArt
{
    public static IEnumerable<Figure> All() =>
    [
        HeroArt.Make(), SproutArt.Make(), SproutArt.Make(isOld: true), WispArt.Make(), ToadArt.Make(),
        LionArt.Make(), DragonArt.Make(), FoxArt.Make(), FoxArt.Make(isSnowy: true), OxArt.Make(),
        .. VillagerArt.Make(), .. ThingArt.Make(),
    ];
}
