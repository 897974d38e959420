using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>A playing clip in the mix.</summary>
/// <remarks>The game updates all voices together, once a frame. Until the first update the mix ignores a voice.</remarks>
sealed class Voice
{
    const float FadeStep = 1 / (0.005f * Sound.Rate);

    AudioClip clip = null!;
    int delay;
    bool updated, loop, paused, released, fadingOut, heard;
    float pitch, fade;

    // The volume of the non-spatial part, the left ear and the right ear: the present one, and the one to reach in the next block.
    Vector3 level, wanted;

    volatile bool ended;

    /// <summary>The position in the clip, in samples.</summary>
    public double Position { get; private set; }

    /// <summary>Whether the clip has ended.</summary>
    public bool Ended => ended;

    /// <summary>Whether the voice can be reused: no source holds it, and nothing of it is heard any more.</summary>
    public bool Free { get; private set; } = true;

    public AudioClip Clip => clip;
    public float Pitch => pitch;

    public void Begin(AudioClip sound, int delaySamples)
    {
        clip = sound;
        delay = delaySamples;
        Position = 0;
        pitch = 1;
        fade = 1;
        level = wanted = Vector3.Zero;
        updated = loop = paused = released = fadingOut = heard = Free = false;
        ended = false;
    }

    public void SetTargets(float flat, float leftEar, float rightEar, float speed, bool repeats, bool pauses)
    {
        updated = true;
        wanted = new Vector3(flat, leftEar, rightEar);
        pitch = speed;
        loop = repeats;
        paused = pauses;
    }

    /// <summary>Releases the voice. What is still heard fades out from the end of this frame on.</summary>
    public void Release() => released = true;

    /// <summary>Called at the end of a frame: lets released voices fade out.</summary>
    public void EndFrame()
    {
        fadingOut = released;
        if (fadingOut && !heard) Free = true;
    }

    /// <summary>Adds the next samples to a stereo block.</summary>
    public void Mix(Span<float> block)
    {
        if (Free || !updated) return;
        if (ended || (fadingOut && fade <= 0))
        {
            Free = fadingOut;
            return;
        }
        var count = block.Length / 2;
        var start = 0;
        if (delay > 0 && !paused)
        {
            start = Math.Min(delay, count);
            delay -= start;
            if (delay > 0) return;
        }
        if (!heard)
        {
            if (paused) return;
            level = wanted;
            heard = true;
            // A loop is cut to fit its own end, and so begins in the middle of its sound.
            if (loop) fade = 0;
        }

        var step = (wanted - level) / Math.Max(1, count - start);
        var advance = pitch * clip.Rate / (double)Sound.Rate;
        var silent = fadingOut || paused || advance == 0;
        var samples = clip.Samples;
        var length = samples.Length / clip.Channels;
        var stereo = clip.Channels == 2;

        if (samples.Length == 0)
        {
            // The clip is still being rendered: keep time, and fade it in later.
            fade = 0;
            level = wanted;
            if (!silent) Advance(advance * (count - start));
            return;
        }
        if (fade <= 0 && silent) return;
        if (level == Vector3.Zero && wanted == Vector3.Zero && !silent)
        {
            // Nothing can be heard: only keep time.
            fade = Math.Min(1, fade + FadeStep * (count - start));
            Advance(advance * (count - start));
            return;
        }
        for (var i = start; i < count; i++)
        {
            // The usual case, with neither a fade nor the end of the samples near, takes a faster path.
            var steady = fade >= 1 && !silent && !stereo ? (int)Math.Min(count - i, (length - 1 - Position) / advance) & ~1 : 0;
            if (steady > 0)
            {
                AddSteadily(block.Slice(i * 2, steady * 2), samples, advance, step);
                i += steady - 1;
                if (!Advance(advance * steady)) break;
                continue;
            }

            fade = Math.Clamp(fade + (silent ? -FadeStep : FadeStep), 0, 1);
            if (fade <= 0 && silent) break;
            level += step;

            var at = (int)Position;
            var between = (float)(Position - at);
            var next = at + 1 < length ? at + 1 : loop ? 0 : at;
            float left, right;
            if (stereo)
            {
                left = samples[at * 2] + (samples[next * 2] - samples[at * 2]) * between;
                right = samples[at * 2 + 1] + (samples[next * 2 + 1] - samples[at * 2 + 1]) * between;
            }
            else
            {
                left = right = samples[at] + (samples[next] - samples[at]) * between;
            }
            var mono = stereo ? (left + right) / 2 : left;
            block[i * 2] += (left * level.X + mono * level.Y) * fade;
            block[i * 2 + 1] += (right * level.X + mono * level.Z) * fade;

            if (!Advance(advance)) break;
        }
        level = wanted;
    }

    /// <summary>
    /// Adds an even number of samples of a mono clip without a fade, two at a time. Each must have a neighbour to interpolate with.
    /// </summary>
    void AddSteadily(Span<float> block, float[] samples, double advance, Vector3 step)
    {
        const double one = 1L << 32;
        long at = (long)(Position * one), by = (long)(advance * one);
        var (now, change) = (new Vector2(level.X + level.Y, level.X + level.Z), new Vector2(step.X + step.Y, step.X + step.Z));
        var gain = new Vector4(now + change, now.X + 2 * change.X, now.Y + 2 * change.Y);
        var rise = new Vector4(change, change.X, change.Y) * 2;
        foreach (ref var pair in MemoryMarshal.Cast<float, Vector4>(block))
        {
            float first = Between(samples, at), second = Between(samples, at + by);
            pair += new Vector4(first, first, second, second) * gain;
            gain += rise;
            at += by * 2;
        }
        level += step * (block.Length / 2);

        static float Between(float[] samples, long at)
        {
            var whole = (int)(at >> 32);
            var sample = samples[whole];
            return sample + (samples[whole + 1] - sample) * ((uint)at * (float)(1 / one));
        }
    }

    /// <summary>Advances the position; false at the end of a clip that does not loop.</summary>
    bool Advance(double by)
    {
        Position += by;
        if (clip.PullBlock is { } pull)
        {
            for (; Position >= AudioClip.StreamBlock; Position -= AudioClip.StreamBlock) pull();
            return true;
        }
        if (Position < clip.Count) return true;
        if (loop) Position %= clip.Count;
        else ended = true;
        return loop;
    }
}
