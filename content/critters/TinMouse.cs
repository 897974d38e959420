/*
 * Assembles a flying RatActor from four jointed limbs and dresses it as a clockwork mouse. Add
 * makes the body first, since the ears and tail flap against it, then adds the actor and its
 * nipping, and last, inside VisualOnly, the skin and the winding key. Shells gives one set of
 * shapes for each limb, in that limb's own coordinates.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Builds a wind-up mouse of grey tin. It flies with its ears, and buzzes round whoever comes too near.</summary>
public static class TinMouse
{
    /// <param name="foot">The place on the floor where the mouse sits.</param>
    /// <param name="hole">The place to which the mouse carries its victims.</param>
    public static RatActor Add(Stage stage, Vector3 foot, float heading, Vector3 hole)
    {
        var mouse = stage.Group("Mouse", foot + Vector3.UnitY * 0.16f, new(0, heading, 0));
        var body = mouse.Limb("bird_body_collider", default, 1, new(0.32f, 0.28f, 0.52f));
        // The order here, body, ears, tail, must match the array that Shells returns, because
        // CritterSkin.Stiff receives both as plain lists without names.
        Piece[] limbs =
        [
            body,
            .. mouse.Mirror(side => mouse.Limb($"bird_{(side < 0 ? "left" : "right")}Wing_collider", new(side * 0.09f, 0.13f, 0.1f), 0.1f,
                new(0.16f, 0.16f, 0.04f), new(side * 0.08f, 0.08f, 0)).Flapping(body, Vector3.UnitZ, 35, spring: 0.2f)),
            mouse.Limb("bird_tail_collider", new(0, -0.04f, -0.26f), 0.1f, new(0.04f, 0.04f, 0.3f), new(0, 0.04f, -0.16f))
                .Flapping(body, Vector3.UnitY, 40, spring: 0.1f),
        ];
        var actor = mouse.Assembled().Add<RatActor>(made =>
        {
            made.force = 0.02f;
            made.searchDistance = 1.2f;
            made.upForce = 0.05f;
            made.exitPosition = hole;
        });
        Nipping.Fit(stage, body, actor, pitch: 1.15f);
        stage.VisualOnly(() =>
        {
            // Shape 0 has its eyes shut and any other shape has them open. The lids are all that
            // differs, so both cases give the same four sets.
            CritterSkin.Stiff(mouse.Object, limbs, static shape => Shells(shut: shape == 0), "Eyelids");
            // The key turns about its own y axis, on which Key puts the shaft; a shaft off that
            // axis would swing in a circle.
            body.Show("Key", new(0, 0.14f, -0.12f), Key).With<Turning>(static key => key.Speed = new(0, 300, 0));
        });
        return actor;
    }

    static StuffSet[] Shells(bool shut)
    {
        Stuff tin = Stuff.Tin.Dyed(new(0.62f, 0.62f, 0.66f)), pink = Stuff.Felt.Dyed(Pink), black = Stuff.China.Dyed(Ink);
        var body = new StuffSet().Egg(tin, new(0, 0.02f, -0.05f), new(0.18f, 0.16f, 0.24f))
            .Add(tin, MeshKit.Cone(0.145f, 0.035f, 0.28f, 0.02f, 14), new(0, 0, 0.19f), new(95, 0, 0))
                .Ball(pink, new(0, -0.01f, 0.34f), 0.045f, 8);
        for (var side = -1; side <= 1; side += 2)
        {
            body.Eye(new(side * 0.07f, 0.08f, 0.2f), 0.038f, black, tin, shut)
                .Drum(Stuff.Tin.Dyed(Cherry), new(side * 0.16f, -0.07f, -0.1f), 0.075f, 0.04f, new(0, 0, 90), 10)
                .Rod(black, 0.007f, new(side * 0.2f, 0.05f, 0.3f), new(0, 0, 0.29f), new(side * 0.2f, -0.04f, 0.27f));
        }
        return [body, Ear(-1), Ear(1), new StuffSet().Rod(pink, 0.02f,
            MeshKit.Smooth([default, new(0.04f, 0, -0.15f), new(-0.04f, 0.08f, -0.3f), new(0, 0.2f, -0.38f)], 3))];

        // The pink egg is smaller and sits 0.015 further forward than the tin one, so it shows
        // only at the front of the ear, within a tin rim.
        StuffSet Ear(float side) => new StuffSet().Egg(tin, new(side * 0.09f, 0.09f, 0), new(0.125f, 0.125f, 0.025f), sides: 12)
            .Egg(pink, new(side * 0.09f, 0.09f, 0.015f), new(0.088f, 0.088f, 0.02f), sides: 10);
    }

    static StuffSet Key()
    {
        var brass = Stuff.Steel.Dyed(Butter);
        return new StuffSet().Rod(brass, 0.018f, default, new(0, 0.16f, 0))
            .Add(brass, MeshKit.Ring(0.045f, 0.018f, 10), new(-0.055f, 0.17f, 0), new(90, 0, 0))
            .Add(brass, MeshKit.Ring(0.045f, 0.018f, 10), new(0.055f, 0.17f, 0), new(90, 0, 0));
    }
}
