namespace KZ.Game.Gameplay;

/// <summary>Factors with which a game mode changes how bruisers play.</summary>
public static class GameplayModifiers
{
    public static float damageTakenMul = 1, punchStrengthMul = 1, punchForceMul = 1, grabStrengthMul = 1,
        throwStrengthMul = 1, jumpForceMul = 1, headScaleMul = 1, bodyScaleMul = 1;

    /// <summary>New factors are in force.</summary>
    public static event Action? OnModifiersUpdate;

    /// <summary>Tells everybody that factors have changed.</summary>
    public static void ApplyModifiers() => OnModifiersUpdate?.Invoke();

    /// <summary>Everything back to 1.</summary>
    public static void ResetModifiers()
    {
        damageTakenMul = punchStrengthMul = punchForceMul = grabStrengthMul = throwStrengthMul = jumpForceMul = headScaleMul = bodyScaleMul = 1;
        ApplyModifiers();
    }

    internal static void ResetStatics()
    {
        OnModifiersUpdate = null;
        ResetModifiers();
    }
}
