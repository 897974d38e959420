using Audio;

namespace Bench;

/// <summary>Measures the cost of mixing.</summary>
sealed class SoundGroup : Group
{
    const double BlockSeconds = 0.1;

    public override string Name => "sound";

    public override void Run()
    {
        Engine.Start(new EngineOptions { Headless = true });
        new GameObject("ear").Add<AudioListener>();
        var noise = new Random(1);
        var clip = new AudioClip("noise", [.. Enumerable.Range(0, 44100).Select(_ => noise.NextSingle() - 0.5f)], 1, 44100);
        for (var i = 0; i < 64; i++)
        {
            var source = new GameObject("source").Add<AudioSource>(source =>
            {
                source.Clip = clip;
                source.Loop = true;
                source.Pitch = 0.9f + i * 0.003f;
                source.SpatialBlend = 1;
            });
            source.Transform.Position = new Vector3(i, 0, 5);
            source.Play();
        }
        Engine.Frame(0.02);
        var block = new float[(int)(2 * Sound.Rate * BlockSeconds)]; // stereo
        Figure("mix of 64 resampled sources, share of the time they sound", Seconds(() => Sound.Mix(block)) / BlockSeconds * 100, "%", 5);
        Figure("allocated in a frame with 64 sources", Allocated(static () => Engine.Frame(0.02)), "bytes", 0);

        var controller = new GameObject("audio").Add<AudioController>();
        var thud = new AudioClip("thud", new float[480]);
        var place = controller.Transform;
        Figure("allocated by a sound at a point, one that follows and a flat one, from call to end", Allocated(() =>
        {
            controller.Play3DAt(thud, Vector3.One, minDistance: 4);
            controller.Play3DAt(thud, place, VolumeLevels.SoundType.Vocal);
            controller.Play2D(thud, VolumeLevels.SoundType.Interface, delay: 0.01f);
            for (var i = 0; i < 3; i++) Engine.Frame(0.02);
        }), "bytes", 0);
        Engine.Close();
    }
}
