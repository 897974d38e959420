using KZ.Content;
using KZ.Tour;
using Tests.game.props;
namespace Tests.content.sea;
public sealed class Probe : SeaTest
{
    [Theory]
    [InlineData(0.5f, 8)]
    [InlineData(10, 8)]
    [InlineData(-10, -8)]
    [InlineData(17, 0)]
    public void Swim(float x, float z)
    {
        Begin(Trawler.Key);
        Bruiser(0).Put(new(x, -0.5f, z));
        Pilots.Board(Bruiser(0));
        var s = $"\n{x} {z}\n";
        for (var i = 0; i < 26; i++) { Seconds(0.7); var b = Bruiser(0); s += $"{PlaceOf(0):0.0} {b.actorState} {b.Get<Pilot>()!.Doing?.GetType().Name} {b.bodyHandeler.leftGrabTransform.Live()?.Name} {b.statusHandeler.stamina:0} | "; }
        File.AppendAllText("/tmp/sh-probe.txt", s);
    }
}
