namespace KZ.Game.Gameplay;

/// <summary>Factors by which a game mode changes the strength and size of bruisers.</summary>
public static class GameplayModifiers
{
    public static float damageTakenMul = 1, punchStrengthMul = 1, punchForceMul = 1, grabStrengthMul = 1,
        throwStrengthMul = 1, jumpForceMul = 1, headScaleMul = 1, bodyScaleMul = 1;

    /// <summary>Raised when the factors have changed.</summary>
    public static event Action? OnModifiersUpdate;

    /// <summary>Makes changed factors take effect.</summary>
    public static void ApplyModifiers() => OnModifiersUpdate?.Invoke();

    /// <summary>Resets all factors to 1.</summary>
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
