using KZ.Game.Gameplay;
using KZ.Platform;
using LV.CorePlatform;
using Wire;

namespace Voriz;

// The damage of a frame: its amount, its kinds, and its causers.
partial class StatusHandeler
{
    /// <summary>A single hit, after this bruiser's own modifier.</summary>
    public readonly record struct Damage(InteractableObject.Damage _type, float _amount, GameObject? _causer);

    const string DropKickAchievement = "ACHIEVEMENT_DROP_KICK", BigHeadAchievement = "ACHIEVEMENT_BIG_HEAD";

    /// <summary>The hits since the last update of the health. Only the first <see cref="numOfDamageTypes"/> are valid.</summary>
    public readonly Damage[] damageTypes = new Damage[32];

    public int numOfDamageTypes { get; private set; }
    public bool hasDamageTypes => numOfDamageTypes > 0;

    /// <summary>Adds damage for the next update. A limp bruiser takes none. When the list is full, the damage still counts.</summary>
    public void AddDamage(InteractableObject.Damage type, float damage, GameObject? causer)
    {
        if (invulnerable || actor.IsLimp) return;
        if (numOfDamageTypes < damageTypes.Length) damageTypes[numOfDamageTypes++] = new Damage(type, _damageModifer * damage, causer);
        healthDamage += _damageModifer * damage * GameplayModifiers.damageTakenMul;
    }

    public void ClearDamageTypes() => numOfDamageTypes = 0;

    /// <summary>Gives an achievement to whoever has dived at this bruiser in the frame of its knock-out.</summary>
    public void CheckForDamageAchievements()
    {
        var platform = BasePlatformManager.Instance;
        foreach (var hit in damageTypes.AsSpan(0, numOfDamageTypes))
        {
            var achievement = hit._type switch
            {
                InteractableObject.Damage.DivingKick => DropKickAchievement,
                InteractableObject.Damage.DivingHeadbutt => BigHeadAchievement,
                _ => null,
            };
            if (achievement is null || hit._causer == null || hit._causer.GetInParents<Actor>() is not { } diver) continue;
            // The achievements on this machine don't tell whether the diver, who may play elsewhere, has this one.
            if (NetworkServer.active) KZPlatformUtils.ServerSendAchievements(achievement, diver);
            else if (platform != null && !platform.IsAchievementUnlocked(achievement)) platform.UnlockAchievement(achievement);
        }
    }
}
