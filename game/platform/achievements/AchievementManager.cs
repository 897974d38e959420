using KZ.Networking.Utils;
using KZ.Platform;
using LV.CorePlatform.Utils;
using Voriz;
using Wire;

namespace KZ.Achievements;

/// <summary>
/// Base class of achievement detectors. A detector recognises a feat on the server, checks its post-conditions, and awards an achievement.
/// </summary>
public abstract class AchievementManager : Component
{
    /// <summary>The key in the table of achievements.</summary>
    public string RelatedAchievementName = "";

    int receivedPositiveConditions;

    /// <summary>The conditions that must hold after the feat; may be empty.</summary>
    protected abstract List<PostCondition> PostConditions { get; }

    /// <summary>The log level of a reported unlock.</summary>
    protected abstract LogLV.LogType Level { get; }

    public virtual void AddPostCondition(PostCondition cond) => PostConditions.Add(cond);
    public virtual void CheckAllConditionsComplete(AchievementCondition lastTrigger, Actor? triggeringBruiser) { }

    /// <summary>Called with the result of each post-condition. The last of them to hold awards the achievement.</summary>
    public virtual void ReceivePostConditionStatus(bool status, Actor? bruiserRef)
    {
        receivedPositiveConditions = status ? receivedPositiveConditions + 1 : 0;
        if (!status || receivedPositiveConditions < PostConditions.Count) return;
        OnCompositeComplete(bruiserRef);
        receivedPositiveConditions = 0;
    }

    /// <summary>Awards the achievement; without a bruiser it is only logged.</summary>
    public void OnCompositeComplete(Actor? bruiser)
    {
        if (string.IsNullOrEmpty(RelatedAchievementName))
        {
            Report("An achievement was triggered, but no achievement name was set!");
            return;
        }
        var name = Acheivements.AcheivementName(RelatedAchievementName);
        Report(name is null
            ? $"An Achievement was unlocked, but no data was found for it. Name: {RelatedAchievementName}"
            : $"Achievement {name} was unlocked!");
        if (bruiser == null) return;
        if (name is not null) KZPlatformUtils.ServerSendAchievements(RelatedAchievementName, bruiser);
        if (KZNetUtils.GetPlatformForBruiser(KZNetUtils.GetBruiserForActor(bruiser)) is { } platform)
            Report($"Unlocked by player {platform.UserInfo.userName}");
    }

    protected sealed override void OnStarted()
    {
        if (!NetworkServer.active)
        {
            Enabled = false;
            return;
        }
        foreach (var condition in PostConditions) condition.Initialise();
        Watch();
    }

    /// <summary>Starts to watch for the feat. Called only on the server.</summary>
    protected abstract void Watch();

    /// <summary>Called when the feat is done. Awards the achievement at once or, with post-conditions, after all have held.</summary>
    protected void Conclude(Actor? bruiser)
    {
        if (PostConditions.Count == 0) OnCompositeComplete(bruiser);
        receivedPositiveConditions = 0;
        foreach (var condition in PostConditions)
        {
            condition.Detector = this;
            condition.StartCondition(ReceivePostConditionStatus, bruiser);
        }
    }

    void Report(string line) => LogLV.Log(line, Level);
}
