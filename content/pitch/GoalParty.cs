using Audio;
using KZ.Content.Sounds;
using KZ.Example;
using KZ.Networking.Components.Client;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using Skein.Utils;

namespace KZ.Content;

/// <summary>
/// Celebrates a goal with lamps, whistle and cheering. It watches the score, since the events of a goal stay on the server.
/// </summary>
sealed class GoalParty : Component
{
    const float Seconds = 2.6f;

    AudioClip? whistle, finalWhistle, cheer;
    int goals = int.MaxValue;

    /// <summary>The lamps of the goal at -x, and of the one at +x.</summary>
    public ExampleGoalBehaviour[] Lamps { get; set; } = [];

    public Audience? Fans { get; set; }

    protected override void OnCreated()
    {
        whistle = SoundContent.Clip("whistle");
        finalWhistle = SoundContent.Clip("final-whistle");
        cheer = SoundContent.Clip("cheer");
    }

    protected override void OnEnabled() => KZClientGameRoundEventHandler.PreRoundEndEvent += OnRoundDecided;
    protected override void OnDisabled() => KZClientGameRoundEventHandler.PreRoundEndEvent -= OnRoundDecided;

    protected override void OnFrame()
    {
        if (Football.Current.Live() is not { } ball
            || NetUtils.Model.Live()?.GetCollection<NetCrew>(KZModelKeys.NET_CREWS) is not { } crews) return;
        var now = 0;
        foreach (var crew in crews) now += crew.CrewMapScore;
        if (now > goals) Celebrate(Lamps[ball.Position.X < 0 ? 0 : 1]);
        goals = now;
    }

    void Celebrate(ExampleGoalBehaviour lamps)
    {
        lamps.EnableLights();
        lamps.DisableLights(Seconds);
        Play(whistle, 0.4f);
        Play(cheer, 0.35f);
        Fans.Live()?.Cheer(Seconds);
    }

    void OnRoundDecided() => Play(finalWhistle, 0.4f);

    static void Play(AudioClip? clip, float volume)
    {
        if (AudioController.HasInstance) AudioController.Instance.Play2D(clip, volume: volume);
    }
}
