using KZ.Content.Sounds;
using KZ.Stages.Vents;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Fans, and what shows their wind.</summary>
public abstract partial class Site
{
    /// <summary>
    /// A fan: a flat pinwheel that in turn blows bruisers up and sucks them down, and toys with a <see cref="PushVolumeClient"/>.
    /// </summary>
    /// <param name="reach">The height above the hub at which the wind has died away. A bruiser hovers at four fifths of it.</param>
    /// <remarks>The wheel has no collider: put a kill volume over it.</remarks>
    public Fan Fan(string name, Vector3 hub, float radius, float reach, bool blowsFirst = true)
    {
        const int blades = 6;
        var (axle, air) = (Group(name, hub, new(-90, 0, 0)), Group(name + " wind", hub));
        var tip = air.Group("Tip", Vector3.UnitY * reach);
        var size = new Vector3(radius * 2 + 0.2f, reach, radius * 2 + 0.4f);
        var fan = axle.With<FanAnimator>().With<FanController>(motor =>
        {
            (motor._bruiserEffectorVolume, motor._nonBruiserEffectorVolume) = (Wind(bruisers: true), Wind(bruisers: false));
            motor._nonBruiserVolumeThrustMagnitude = 0.55f;
            motor.FanSpinSpeed = 400;
            motor._nextSpinCW = blowsFirst;
            (motor._fanActiveSounds, motor._fanChangeSounds) = ([SoundContent.Clip("fan-loop")!], [.. SoundContent.Clips("fan-flip")]);
            (motor._fanOnOneShot, motor._fanOffOneShot) = (SoundContent.Clip("fan-start"), SoundContent.Clip("fan-stop"));
        }).Add<Fan>();
        VisualOnly(() =>
        {
            var wheel = air.Group("Wheel", angles: new(-90, 0, 0));
            wheel.Ball("Bead", new(0, 0, 0.3f), radius * 0.14f, Stuff.Plastic.Dyed(Cherry));
            fan.Wheel = wheel.Transform;
            fan.Blades = [.. Enumerable.Range(0, blades).Select(i => Blade(wheel, i).Transform)];
            var draught = air.Group("Draught", Vector3.UnitY * (reach / 2), new(-90, 0, 0));
            fan.Draught = draught.Add<WindZone>(zone => zone.Size = size + new Vector3(0, 4, 0));
            foreach (var dye in (Colour[])[White, Butter, Pink]) Scraps(draught, new Vector3(size.X, size.Z * 0.8f, size.Y) * 0.9f, dye);
        });
        return fan;

        PushVolume Wind(bool bruisers) =>
            air.Trigger("Wind", size.X / 2, (-0.5f, reach - 0.5f), size.Z / 2).Add<VariablePushForce>(wind =>
            {
                wind.ActorVolume = bruisers;
                wind.isActive = false;
                wind.pushDirection = Vector3.UnitY * 2.2f;
                // The wind follows the wheel quickly. At the usual rate a bruiser walks across before it lifts.
                wind.lerpFactor = 0.6f;
                (wind._forceCentre, wind._forceTip) = (air.Object, tip.Object);
            });

        Piece Blade(Piece wheel, int number)
        {
            var blade = wheel.Group("Arm", angles: new(0, 0, 360f * number / blades)).Group("Blade");
            var sail =
                Outline.Rounded([new(0, 0.05f * radius), new(0.5f * radius, 0.6f * radius), new(-0.06f * radius, 1.06f * radius)], 0.1f);
            var fold = Outline.Rounded([new(0, 0.05f * radius), new(-0.06f * radius, radius), new(-0.3f * radius, 0.5f * radius)], 0.1f);
            blade.Extrusion("Sail", default, sail, 0.04f,
                Stuff.Paper.Dyed(number % 3 == 0 ? Coral : number % 3 == 1 ? Ochre : Slate).Glowing(0.15f));
            blade.Extrusion("Fold", new(0, 0, 0.03f), fold, 0.04f, Stuff.Paper.Glowing(0.15f)).Turned(0, 22, 0);
            return blade;
        }
    }

    /// <summary>A ribbon that is tied on at a point, and streams in whatever wind blows there.</summary>
    public Piece Ribbon(Vector3 at, Colour dye, float length = 1.4f) => Group("Ribbon", at).Scenery()
        .With<LineRenderer>(line => (line.Colour, line.Width) = (dye, 0.13f)).With<FlutteringRibbon>(ribbon => ribbon.Length = length);

    static void Scraps(Piece air, Vector3 size, Colour dye) => air.Group("Scraps").Add<ParticleSystem>(scraps =>
    {
        scraps.SharedMaterial = ParticleMaterials.Paper;
        scraps.Colour = dye;
        scraps.Shape = EmissionShape.Box(size);
        scraps.Prewarm = true;
        scraps.Rate = 9;
        scraps.Lifetime = (1.1f, 1.7f);
        scraps.Speed = (-0.3f, 0.3f);
        scraps.Size = (0.07f, 0.15f);
        scraps.Rotation = (0, 360);
        scraps.Spin = (-300, 300);
        scraps.Windage = 1;
        scraps.Gravity = 0.01f;
        scraps.TrailTime = 0.1f;
        scraps.SizeOverLife = new Curve(new(0, 0), new(0.15f, 1), new(0.8f, 1), new(1, 0));
    });
}
