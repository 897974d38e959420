using Audio;

namespace KZ.Stages.Wheel;

/// <summary>Settings of a source that plays a side of the stage's music, without behaviour.</summary>
public sealed class AudioSwap : Component
{
    public AudioSource? _source;
    public MusicController? _controller;
    public bool _playASide;
}
