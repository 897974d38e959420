using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>A tower whose top of three bricks rests on a neck of single ones, so that a falling bruiser can't get caught.</summary>
sealed class BrickTower
{
    /// <summary>The measures of a brick, which is 1 high, and the distance between the bricks of one layer.</summary>
    public const float Length = 7, Width = 2.3f, Pitch = 2.35f;

    /// <summary>The height up to which the layers are complete. It is far below the top.</summary>
    const float Shoulder = 1;

    const float BrickMass = 300, ShotSpeed = 13;

    readonly float outwards;

    /// <param name="top">The middle of the upper side.</param>
    /// <param name="paints">The colours of the three upper bricks.</param>
    /// <param name="pushedOut">The metres by which the first bricks of the neck stick out. These all lie along x.</param>
    public BrickTower(Stage stage, Vector3 top, Colour[] paints, float[] pushedOut)
    {
        outwards = MathF.Sign(top.X);
        Neck = new Piece[(int)(top.Y - 1 - Shoulder)];
        for (var i = 0; i < Neck.Length; i++)
        {
            var foot = top + new Vector3(pushedOut.ElementAtOrDefault(i), -2 - i, 0);
            var size = Size(alongX: i % 2 == 0 || i < pushedOut.Length);
            Neck[i] = stage.Block(i == 0 ? "Cross brick" : "Neck", foot, size, Wood(stage.LayoutDice))
                .Turned(0, i < 3 ? 0 : stage.LayoutDice.Range(-5f, 5f), 0).Target(false).Kinematic(BrickMass);
        }
        Top = [.. paints.Select((paint, i) => TopBrick(stage, top + Vector3.UnitX * (i - 1) * Pitch, paint))];
        foreach (var brick in Top) Dominoes.Stand(brick, new(0, 0.5f, Length / 2 - 0.15f), turn: 0, count: 4);
        Dominoes.Stand(Top[1 + (int)outwards], new(outwards * (Width / 2 - 0.15f), 0.5f, -0.15f), turn: 90, count: 12);
        // The side of the chasm stays open in the middle.
        foreach (var z in (float[])[-2.38f, 2.12f])
            Dominoes.Stand(Top[1 - (int)outwards], new(-outwards * (Width / 2 - 0.15f), 0.5f, z), turn: 90, count: 4);

        var ground = top with { Y = Towers.Ground };
        stage.Block("Stack", ground, new Vector3(Length, Shoulder - Towers.Ground, Length), Stuff.Wood).Target(false).Unseen();
        var layers = (int)(Shoulder - Towers.Ground);
        stage.VisualOnly(() => Stack(stage, ground, layers, topAlongX: Neck.Length % 2 == 0, new Dice(Neck.Length)));
    }

    /// <summary>The bricks of the top, from left to right.</summary>
    public Piece[] Top { get; }

    /// <summary>The bricks of the neck, from the one across downwards.</summary>
    public Piece[] Neck { get; }

    public static Vector3 Size(bool alongX) => alongX ? new(Length, 1, Width) : new(Width, 1, Length);

    /// <summary>
    /// The material of the tower, dark so that the tops stand out. Most bricks have slightly different tones, and a few are painted.
    /// </summary>
    public static Stuff Wood(Dice dice) =>
        Stuff.Wood.Dyed(Colour.Lerp(dice.Chance(0.3f) ? InTurn(dice.Range(0, 6)) : Cocoa.Toned(dice.Range(0.8f, 1.1f)), Navy, 0.55f)).Scaled(1.5f);

    /// <summary>Shows complete layers, stacked as by a child, with a middle brick missing here and there.</summary>
    public static void Stack(Site site, Vector3 foot, int layers, bool topAlongX, Dice dice)
    {
        for (var layer = 0; layer < layers; layer++)
        {
            var alongX = (layers - layer) % 2 == 1 == topAlongX;
            for (var place = -1; place <= 1; place++)
            {
                if (place == 0 && layer < layers - 1 && dice.Chance(0.3f)) continue;
                var across = place * Pitch;
                var along = dice.Range(-0.25f, 0.25f);
                var at = foot + (alongX ? new Vector3(along, layer, across) : new(across, layer, along));
                site.Block("Brick", at, Size(alongX), Wood(dice)).Turned(0, dice.Range(-1.5f, 1.5f), 0).Scenery().Shadowless();
            }
        }
    }

    /// <summary>Lets a brick of the top slide out backwards. Call it in play.</summary>
    public static void ShootOut(Stage stage, Piece brick)
    {
        if (!stage.CatchingUp) MachineSounds.Play("door-slide", brick.Transform.Position, 1, 0.7f);
        if (Stage.HasAuthority) brick.Object.Get<RandomBreak>()!.Break(1);
    }

    public void Rattle() => Array.ForEach(Neck, static brick => brick.Rattle());

    /// <summary>Drops all bricks of the neck, and throws them outwards. Call it in play.</summary>
    public void Topple()
    {
        if (!Stage.HasAuthority) return;
        foreach (var brick in Neck)
        {
            brick.Drop();
            brick.Body.Velocity = Vector3.UnitX * outwards * (9 + brick.Transform.Position.Y * 0.6f);
            brick.Body.Spin = Vector3.UnitZ * -outwards * 0.8f;
        }
    }

    Piece TopBrick(Stage stage, Vector3 top, Colour paint)
    {
        var wood = Stuff.Wood.Dyed(paint).Scaled(1.5f).Printed(Print.Border(White, 0.06f, 0.22f).On(Faces.Top));
        var brick = stage.Block("Top brick", top - Vector3.UnitY, Size(alongX: false), wood).Walkable().Target(false)
            .Nailed(mass: BrickMass, to: Neck[0]);
        return brick.With<RandomBreak>(shot => (shot.ConnectedJoints, shot.ImpulseMagnitude) = ([brick.Joint], ShotSpeed));
    }
}
