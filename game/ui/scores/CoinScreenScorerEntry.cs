/*
 * Builds one crew's row from UI templates and animates its stars when the score changes.
 * SetupBruiserSection stores the crew colour and makes the face; SetupScoreSection makes a filled
 * and an empty star for each place and shows one of the two. UpdateScoreSection then compares a
 * new score with previousScore and starts an animation only on the stars between them. Until
 * SetupScoreSection has run there are no places, so an update changes no star.
 */
using KZ.Core.UI;

namespace KZ.UI.CoinScreen;

/// <summary>A crew's row in the score screen: its face, and a filled or empty star for each win.</summary>
public sealed class CoinScreenScorerEntry : Component
{
    public const string BRUISER_BALLOON_RESOURCE_PATH = "CoinScreen/UIDummies/UIBruiserFaceDummy";
    public const string STAR_FILLED_BALLOON_RESOURCE_PATH = "CoinScreen/UIDummies/UIFilledStarDummy";
    public const string STAR_EMPTY_BALLOON_RESOURCE_PATH = "CoinScreen/UIDummies/UIEmptyStarDummy";

    static readonly Vector3 StarPlace = new(0, -9.5f, -3.6f);

    public RectArea BruiserFieldParentRef = null!, ScoreFieldParentRef = null!;

    /// <summary>
    /// Index i in both arrays is the same place, and the lengths match because SetupScoreSection
    /// adds stars only as complete pairs.
    /// </summary>
    GameObject[] spawnedEmptyBalloons = [];
    (GameObject Star, CoinScreenBalloon Balloon)[] spawnedFilledBalloons = [];
    CoinScreenBalloon? _cachedBruiserFace;
    Colour _cachedBruiserColor;
    /// <summary>
    /// Not clamped to the stars: with a score of 5 and 3 places, all three are filled and Score
    /// still gives 5.
    /// </summary>
    int previousScore;
    bool _isDestroying;

    public Colour CrewColour => _cachedBruiserColor;
    public CoinScreenBalloon? Face => _cachedBruiserFace;

    /// <summary>The displayed score, and the number of stars.</summary>
    public int Score => previousScore;
    public int Places => spawnedFilledBalloons.Length;

    /// <summary>Whether two colours are equal, apart from rounding errors.</summary>
    public static bool Same(Colour one, Colour other) => Vector4.DistanceSquared(one, other) < 9.9999994e-11f;

    /// <summary>
    /// Same compares squared distance, so the tolerance is about 0.00001. A difference of 0.001 in
    /// one component gives 0.000001 and counts as another colour.
    /// </summary>
    public bool Is(Colour colour) => Same(colour, _cachedBruiserColor);

    public void SetupBruiserSection(Colour colour, int numEntries)
    {
        // Stored before the face is made, so the row can still be found by colour if the template
        // is missing.
        _cachedBruiserColor = colour;
        if (Make(BRUISER_BALLOON_RESOURCE_PATH, BruiserFieldParentRef).Live() is not { } face) return;
        face.GetInChildren<MeshRenderer>(inactive: true)?.Material.Live()?.SetColour(URPConstants.idShaderBaseColor, colour);
        _cachedBruiserFace = face.GetInChildren<CoinScreenBalloon>(inactive: true);
        _cachedBruiserFace.Live()?.SetupScale(numEntries);
        _cachedBruiserFace.Live()?.SetupState(BalloonState.Bruiser);
    }

    public void SetupScoreSection(int startScore, int maxScore, int numEntries, AudioClip? inflate, AudioClip? pop)
    {
        List<GameObject> empties = [];
        List<(GameObject, CoinScreenBalloon)> filled = [];
        // With startScore 2 and maxScore 5, places 0 and 1 show the filled star and 2 to 4 the
        // empty one. A star that can't be made ends the loop, which leaves fewer places but no
        // gap.
        for (var i = 0; i < maxScore; i++)
        {
            if (Star(STAR_FILLED_BALLOON_RESOURCE_PATH, i < startScore).Live() is not { } full) break;
            if (Star(STAR_EMPTY_BALLOON_RESOURCE_PATH, i >= startScore).Live() is not { } empty) break;
            var balloon = full.GetInChildren<CoinScreenBalloon>(inactive: true)!;
            (balloon.InflateAudioClip, balloon.PopAudioClip) = (inflate, pop);
            balloon.SetupState(BalloonState.Static);
            filled.Add((full, balloon));
            empties.Add(empty);
        }
        spawnedFilledBalloons = [.. filled];
        spawnedEmptyBalloons = [.. empties];
        previousScore = startScore;
    }

    /// <summary>Adjusts the size of the face to the number of rows.</summary>
    public void ResizeEntry(int numEntries)
    {
        _cachedBruiserFace.Live()?.SetupScale(numEntries);
        foreach (var empty in spawnedEmptyBalloons) empty.Get<CoinScreenBalloon>()?.SetupScale(numEntries);
    }

    /// <summary>Inflates the stars that were won since the last update, and pops those that were lost.</summary>
    public void UpdateScoreSection(int newScore)
    {
        for (var i = 0; i < Places; i++)
        {
            var (star, balloon) = spawnedFilledBalloons[i];
            // Must come before the new state is set: a star that was popping and is won again
            // would otherwise be hidden after it starts to inflate.
            Settle(star, balloon);
            // From 3 to 1, places 1 and 2 pop; from 1 to 3, the same two inflate. An unchanged
            // score starts nothing, but Settle still ends earlier animations.
            if (i >= newScore && i < previousScore) balloon.SetupState(BalloonState.Popping);
            if (i >= previousScore && i < newScore)
            {
                star.SetActive(true);
                balloon.SetupState(BalloonState.Inflating);
            }
            // The empty star appears at once, while the popping one stays active until the next
            // update.
            spawnedEmptyBalloons[i].SetActive(i >= newScore);
        }
        previousScore = newScore;
    }

    /// <summary>Removes the row.</summary>
    public new void Destroy()
    {
        // A second call does nothing. Clearing the arrays makes Places 0, so a later update
        // reaches no star.
        if (_isDestroying) return;
        _isDestroying = true;
        (spawnedFilledBalloons, spawnedEmptyBalloons) = ([], []);
        GameObject.Destroy();
    }

    static void Settle(GameObject star, CoinScreenBalloon balloon)
    {
        if (balloon.GetState() == BalloonState.Inflating) balloon.SetupState(BalloonState.Static);
        if (balloon.GetState() != BalloonState.Popping) return;
        balloon.SetupState(BalloonState.Empty);
        star.SetActive(false);
    }

    /// <summary>
    /// Both stars of a place get the same local position, so switching which is active looks like
    /// one star changing.
    /// </summary>
    GameObject? Star(string key, bool shown)
    {
        if (Make(key, ScoreFieldParentRef).Live() is not { } star) return null;
        star.Transform.LocalPosition = StarPlace;
        star.SetActive(shown);
        return star;
    }

    static GameObject? Make(string key, Transform parent) => UIDirector.Current.Live()?.TemplateOf(key).Live()?.Instantiate(parent: parent);
}
