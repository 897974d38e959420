namespace Voriz;

/// <summary>The blend shapes of a bruiser's head. Eyes and mouth have separate ones, so that a bruiser can blink with any mouth.</summary>
public enum FaceShape
{
    Surprised, Angry, Happy, EyesClosed, MouthSurprised, MouthAngry, MouthHappy,

    /// <summary>Turns closed eyes into crosses.</summary>
    KnockedOut,
}
