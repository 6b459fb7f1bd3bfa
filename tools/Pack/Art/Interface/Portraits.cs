/*
 * Renders figures into heads, full-body pictures and boss portraits, and draws flat crests, frames
 * and name marks beside them, all stored in one atlas under fixed names. AddTo drives the work: it
 * indexes the figures by Id and hands a Sitter to Shoot, which poses the model and photographs it
 * without a sky. Square or Round then lays a head over a coloured ground through Backed and adds a
 * gold rim, while the full-body pictures go into the atlas as shot. Crest draws its signs in a 48
 * by 48 space and borrows some of them from SkillIcons.
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;
using Pack.Art.Painting;
using Pack.Art.Studio;

namespace Pack.Art.Interface;

/// <summary>Heads and half figures, taken from the models themselves.</summary>
internal static class Portraits
{
    /// <summary>
    /// Added to the hero's index to name the full-body pictures, which gives pvp_10001 and
    /// pvp_10002.
    /// </summary>
    private const int FirstHero = 10001;

    private static readonly int[] Swordsman = [1001, 1101, 1301];
    private static readonly int[] Mage = [1003, 1102];

    /// <summary>The settings of a portrait: model, clothes, motion and point of view.</summary>
    private sealed record Sitter(int Model, int[] Skins, Color Ground, float Height, float Distance, string Motion = "Idle",
        float Moment = 0.1f, float Yaw = Daytime.PortraitYaw, float Ahead = 0);

    /// <summary>
    /// Results of Add are dropped here, so the method relies on Add changing the atlas in place.
    /// DistinctBy keeps the first figure of an Id; without it ToDictionary would throw on the
    /// repeated key.
    /// </summary>
    public static Atlas AddTo(Atlas atlas)
    {
        // Packing the figures reports two with the same number.
        var figures = FigureArt.All().DistinctBy(static f => f.Id).ToDictionary(static f => f.Id);
        // Position sets the names and the poses: index 0 becomes head_1, hero_1 and pvp_10001, and
        // a third entry would take the poses of the second.
        Sitter[] heroes = [new(1001, Swordsman, Ink.Elements[0], 1.42f, 1.7f), new(1001, Mage, Ink.Elements[2], 1.42f, 1.7f)];
        for (var i = 0; i < heroes.Length; i++)
        {
            // Only the first skin is worn for the head; the full-body pictures below keep the
            // whole list. One shot serves both the square and the round version.
            var head = Shoot(figures, heroes[i] with { Skins = [heroes[i].Skins[0]] }, 96, 96);
            atlas.Add($"head_{i + 1}", Square(head, heroes[i].Ground)).Add($"head_round_{i + 1}", Round(head, heroes[i].Ground));
            // In most other motions, the mage hides the lantern behind the back or before the face.
            var (fight, wait) = i == 0 ? (("Attack", 0.2f), ("Idle", 0.3f)) : (("Skill4", 0.4f), ("Skill4", 0.4f));
            atlas.Add($"pvp_{FirstHero + i}", ShootWhole(fight, 1.05f, 4.4f, 220, 260));
            atlas.Add($"hero_{i + 1}", ShootWhole(wait, 0.9f, 3.7f, 320, 320));

            // Copies the sitter with a new pose and framing, so skins, yaw and aim along z stay as
            // they were.
            Picture ShootWhole((string Motion, float Moment) pose, float height, float distance, int width, int tall) =>
                Shoot(figures, heroes[i] with { Height = height, Distance = distance, Motion = pose.Motion, Moment = pose.Moment },
                    width, tall);
        }
        // Townspeople who walk about like players; their portraits are named by their clothes.
        foreach (var (clothes, sitter) in new[]
        {
            (1002, new Sitter(1001, [1002, 1201], Ink.Elements[1], 1.42f, 1.8f)),
            (4002, new Sitter(4002, [4002], Ink.Elements[3], 1.34f, 1.8f)),
        })
            atlas.Add($"head_round_{clothes}", Round(Shoot(figures, sitter, 96, 96), sitter.Ground));
        // The lens aims at (0, Height, Ahead), so a model whose head is away from its origin needs
        // Ahead: Boss_3001 is aimed at height 2.55 and z 1.1.
        foreach (var (name, sitter) in new[]
        {
            ("head_pet_1", new Sitter(5001, [], Ink.Elements[2], 0.5f, 1.35f, Yaw: 212, Ahead: 0.2f)),
            ("head_pet_2", new Sitter(5002, [], Ink.Elements[3], 0.5f, 1.35f, Yaw: 212, Ahead: 0.2f)),
            ("head_servant_1", new Sitter(1001, [1002], Ink.Jade, 1.42f, 1.8f)),
            ("Boss_2001", new Sitter(2001, [], Ink.Elements[1], 0.62f, 2)),
            ("Boss_2002", new Sitter(2002, [], Ink.Elements[2], 0.8f, 2.6f)),
            ("Boss_2003", new Sitter(2003, [], Ink.Elements[1], 0.7f, 3)),
            ("Boss_3001", new Sitter(3001, [], Ink.Warning, 2.55f, 4.8f, Ahead: 1.1f)),
            ("Boss_3002", new Sitter(3002, [], Ink.Jade, 2.5f, 4.4f, Yaw: 205, Ahead: 1.9f)),
        })
            atlas.Add(name, Square(Shoot(figures, sitter, 96, 96), sitter.Ground));
        // The sword is drawn around (48, 48), so it is halved first and then turned about its new
        // middle, (24, 24).
        atlas.Add("race_1", Crest(SkillIcons.Sword().Scaled(0.5f).Turned(45, 24, 24), Ink.Elements[0]));
        atlas.Add("race_2", Crest(SkillIcons.Flame(24, 29, 9, 18), Ink.Elements[2]));
        atlas.Add("transfer_1", Crest(Shape.Star(24, 24, 5, 15, 7), Ink.Qualities[2]))
            .Add("transfer_2", Crest(Shape.Star(24, 24, 6, 16, 8), Ink.Qualities[4]));
        // Frames 1 to 4 take the qualities 1 to 4; quality 0 gets none.
        for (var i = 0; i < 4; i++)
            atlas.Add($"chongwukuang_{i + 1}", new Picture(104, 104)
                .Fill(Shape.Box(3, 3, 98, 98, 10).Outline(5), Ink.Qualities[i + 1])
                .Fill(Shape.Box(6, 6, 92, 92, 8).Outline(1), Ink.Text.Faded(0.5f)));
        foreach (var (name, text, color) in new[] { ("name_hero_1", "青锋", Ink.Elements[0]),
            ("name_hero_2", "流火", Ink.Elements[2]) }) atlas.Add(name, Marks.Name(text, color));
        return atlas;
    }

    /// <summary>
    /// The figure stays at the origin with yaw 0, and the sitter's yaw moves the lens instead. A
    /// model number without a figure throws at the dictionary lookup.
    /// </summary>
    private static Picture Shoot(Dictionary<int, Figure> figures, Sitter sitter, int width, int height) =>
        new Stage(Daytime.Portrait).Add(Posed.Take(figures[sitter.Model], sitter.Motion, sitter.Moment, default, 0, sitter.Skins))
            .Shoot(Lens.At(new Vector3(0, sitter.Height, sitter.Ahead), sitter.Distance, 6, sitter.Yaw, 32), width, height, 4,
                hasSky: false);

    private static Picture Square(Picture head, Color color)
    {
        var form = Shape.Box(1, 1, head.Width - 2, head.Height - 2, 10);
        return Backed(head, form, color).Fill(form.Grown(-1).Outline(2), Ink.Gold);
    }

    /// <summary>
    /// The radius comes from the width alone, so the head must be square: 96 pixels give a radius
    /// of 47 around (48, 48).
    /// </summary>
    private static Picture Round(Picture head, Color color)
    {
        var form = Shape.Circle(head.Width / 2f, head.Height / 2f, head.Width / 2f - 1);
        return Backed(head, form, color).Fill(form.Grown(-1).Outline(2), Ink.Gold);
    }

    /// <summary>
    /// The ground must go down before the head, and the cut comes last so that shoulders end at the
    /// form's edge. Callers add the rim afterwards, so the cut does not trim it.
    /// </summary>
    private static Picture Backed(Picture head, Shape form, Color color) => new Picture(head.Width, head.Height)
        .Fill(form, Brush.Round(head.Width * 0.4f, head.Height * 0.3f, head.Width * 0.8f, color.Lit(0.3f), color.Lit(-0.45f)))
            .Place(head, 0, 0).Cut(form);

    /// <summary>
    /// The sign is neither scaled nor cut here, so it must already fit the diamond in a 48 by 48
    /// space.
    /// </summary>
    private static Picture Crest(Shape sign, Color color)
    {
        var form = Shape.Polygon(new(24, 1), new(46, 24), new(24, 47), new(2, 24));
        return new Picture(48, 48).Fill(form, Brush.Down(0, color.Lit(0.1f), 48, color.Lit(-0.5f)))
            .Fill(form.Grown(-1).Outline(1.5f), Ink.Gold).Fill(sign, Ink.Text);
    }
}
