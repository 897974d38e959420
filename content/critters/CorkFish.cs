using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A fish that nips swimmers: a cork with fins of sweet-wrapper foil. The water lies at 0.</summary>
public static class CorkFish
{
    public static FishActor Add(Stage stage, Vector3 at, float heading, Colour foil)
    {
        var fish = stage.Group("Fish", at, new(0, heading, 0));
        var body = fish.Limb("fish_body_collider", default, 1, new(0.3f, 0.3f, 0.55f));
        Piece[] limbs =
        [
            body,
            fish.Limb("fish_tailFin_collider", new(0, 0, -0.28f), 0.2f, new(0.04f, 0.3f, 0.26f), new(0, 0, -0.14f))
                .Flapping(body, Vector3.UnitY, 35, spring: 0.3f),
            fish.Limb("fish_upperFin_collider", new(0, 0.15f, 0), 0.1f, new(0.04f, 0.14f, 0.2f)).Welded(body),
            fish.Limb("fish_leftFin_collider", new(-0.16f, -0.04f, 0), 0.1f, new(0.14f, 0.04f, 0.14f)).Welded(body),
            fish.Limb("fish_rightFin_collider", new(0.16f, -0.04f, 0), 0.1f, new(0.14f, 0.04f, 0.14f)).Welded(body),
        ];
        // The fish is hardly lighter than water, so it comes up slowly to where it is seen.
        foreach (var limb in limbs) limb.Add<SimpleBuoyancy>(floats => (floats.lift, floats.marks) =
            (1.04f, limb == body ? floats.marks : 0));
        var actor = fish.Assembled().Add<FishActor>(made =>
        {
            made.force = 0.1f;
            made.searchDistance = 4;
            made.upForce = -0.05f;
            made.exitPosition = at with { Y = -1.2f };
        });
        Nipping.Fit(stage, body, actor, pitch: 0.7f);
        stage.VisualOnly(() => CritterSkin.Stiff(fish.Object, limbs, _ => Shells(Stuff.Tin.Dyed(foil))));
        return actor;
    }

    static StuffSet[] Shells(Stuff foil)
    {
        var cork = new StuffSet().Add(Stuff.Sand.Dyed(Honey).Scaled(0.6f), MeshKit.Cone(0.13f, 0.19f, 0.56f, 0.05f, 14), default,
            new(90, 0, 0))
            .Egg(Stuff.Felt.Dyed(Cherry), new(0, -0.04f, 0.27f), new(0.13f, 0.085f, 0.04f), sides: 10);
        for (var side = -1; side <= 1; side += 2)
        {
            cork.Ball(Stuff.China, new(side * 0.12f, 0.13f, 0.17f), 0.085f, 10)
                .Ball(Stuff.China.Dyed(Ink), new(side * 0.135f, 0.16f, 0.22f), 0.045f, 8)
                .Add(Stuff.China, MeshKit.Cone(0.035f, 0, 0.09f, sides: 5), new(side * 0.05f, -0.02f, 0.3f), new(180, 0, 0));
        }
        return
        [
            cork, Fin(new(0, 90, 0), new(0, 0), new(0.36f, -0.24f), new(0.24f, 0), new(0.36f, 0.28f)),
            Fin(new(0, 90, 0), new(-0.1f, 0), new(0.2f, -0.03f), new(0.2f, 0.25f)),
            Fin(new(90, 0, 0), new(0, 0.08f), new(-0.25f, -0.14f), new(0.02f, -0.1f)),
            Fin(new(90, 0, 0), new(0, 0.08f), new(-0.02f, -0.1f), new(0.25f, -0.14f)),
        ];

        StuffSet Fin(Vector3 angles, params Vector2[] outline) =>
            new StuffSet().Add(foil, MeshKit.Extrude(outline, 0.03f, 0), default, angles);
    }
}
