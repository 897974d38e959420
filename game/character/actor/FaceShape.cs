namespace Voriz;

/// <summary>The blend shapes of a bruiser's head. Eyes and mouth have their own, so that one can blink with any mouth.</summary>
public enum FaceShape
{
    Surprised, Angry, Happy, EyesClosed, MouthSurprised, MouthAngry, MouthHappy,

    /// <summary>Makes crosses of closed eyes.</summary>
    KnockedOut,
}
