using KZ.Data;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using Skein.Model;
using Voriz;
using Wire;

namespace KZ.Networking.Utils;

// Crews and their scores.
partial class KZNetUtils
{
    /// <summary>The crew id of a bruiser without a crew.</summary>
    public const int NoCrew = -1;

    static List<NetCrew> Crews => All<NetCrew>(KZModelKeys.NET_CREWS);

    /// <summary>The crew with this id, or null. A missing one can be created, in its colour and without points.</summary>
    public static NetCrew? GetCrewByID(int id, bool createIfMissing = false)
    {
        NetCrew? found = null;
        foreach (var crew in Crews)
        {
            if (crew.CrewID != id) continue;
            if (found is not null)
            {
                LogLV.LogFormatE("Multiple crews with same ID ({0}) found. This should not happen!", id);
                return null;
            }
            found = crew;
        }
        if (found is not null || !createIfMissing || id == NoCrew || Model == null) return found;
        var made = new NetCrew(id, GetCrewColour(id));
        Model.Add(KZModelKeys.NET_CREWS, made);
        return made;
    }

    public static Colour GetCrewColour(int crewId) => ColorCacheHandler.GetColourAtIndex(crewId).PlayerColour;

    public static List<int> GetActiveCrewIDs() => Crews.ConvertAll(static crew => crew.CrewID);

    /// <summary>Appends the ids of all crews to a list.</summary>
    public static void GetActiveCrewIDs(List<int> ids)
    {
        foreach (var crew in Crews) ids.Add(crew.CrewID);
    }

    public static List<NetBruiser> GetBruisersInCrew(int crewId, bool onlyAlive = false) =>
        Bruisers.FindAll(bruiser => bruiser.CrewId == crewId && (!onlyAlive || bruiser.Alive));

    /// <summary>
    /// Creates the crew that a bruiser's record names, if it is missing, and passes crew and colours on to the bruiser's figure.
    /// </summary>
    public static void SetBruisersCrew(NetBruiser bruiser)
    {
        if (GetCrewByID(bruiser.CrewId, createIfMissing: true) is not { } crew) return;
        if (!IsAI(bruiser) && ModoPorEquipos)
        {
            var cloth = ColorCacheHandler.GetColourAtIndex(crew.CrewID).CostumeColour;
            if (bruiser.CostumeColor != cloth)
            {
                bruiser.CostumeColor = cloth;
                Publish(bruiser);
            }
        }

        var actor = GetActor(bruiser);
        if (actor == null) return;
        actor.crewID = crew.CrewID;
        if (!NetworkServer.active || IsAI(bruiser)) return;
        if (actor.primaryColor != bruiser.PrimaryColor) actor.primaryColor = bruiser.PrimaryColor;
        if (actor.CostumeColor != bruiser.CostumeColor) actor.CostumeColor = bruiser.CostumeColor;
    }

    public static void SetBruisersCrew(IEnumerable<NetBruiser> bruisers)
    {
        foreach (var bruiser in bruisers) SetBruisersCrew(bruiser);
    }

    /// <summary>Takes a bruiser out of its crew, and removes a crew that is left empty.</summary>
    public static void RemoveBruiserFromCrew(NetBruiser bruiser)
    {
        var old = bruiser.CrewId;
        if (old == NoCrew)
        {
            LogLV.LogFormatE("Cannot remove from crew -1, isn't a real crew!");
            return;
        }
        bruiser.CrewId = NoCrew;
        // A bruiser that leaves the session is no longer in the collection.
        if (Bruisers.Contains(bruiser)) Publish(bruiser);
        var actor = GetActor(bruiser);
        if (actor != null) actor.crewID = NoCrew;
        if (GetBruisersInCrew(old).Count == 0 && GetCrewByID(old, createIfMissing: true) is { } crew)
            Model!.Remove(KZModelKeys.NET_CREWS, crew);
    }

    public static void SetCrewPlayersToGameOver(int crewId)
    {
        foreach (var bruiser in GetBruisersInCrew(crewId))
        {
            bruiser.GameOver = true;
            Publish(bruiser);
        }
    }

    /// <summary>The rounds that a crew has won on this stage; -1 when there is no such crew.</summary>
    public static int GetCrewMapScore(int crewId) => GetCrewByID(crewId)?.CrewMapScore ?? -1;

    /// <summary>The stages that a crew has won; -1 when there is no such crew.</summary>
    public static int GetCrewPlaylistScore(int crewId) => GetCrewByID(crewId)?.CrewPlaylistScore ?? -1;

    /// <summary>Sets the rounds that a crew has won on this stage; false when there is no such crew.</summary>
    public static bool SetCrewMapScore(int crewId, int score) => SetScores(crewId, score, null);

    /// <summary>Sets the stages that a crew has won; false when there is no such crew.</summary>
    public static bool SetCrewPlaylistScore(int crewId, int score) => SetScores(crewId, null, score);

    /// <summary>Takes the wins from a newcomer that earlier members have left behind in its crew.</summary>
    public static void BeginWithoutWins(NetBruiser newcomer)
    {
        if (GetBruisersInCrew(newcomer.CrewId).Count == 1) SetCrewPlaylistScore(newcomer.CrewId, 0);
    }

    public static void ResetCrewScores()
    {
        foreach (var id in GetActiveCrewIDs()) SetScores(id, 0, 0);
    }

    /// <summary>The figure that belongs to a record, while it is on the stage.</summary>
    public static Actor? GetActor(NetBruiser bruiser) => bruiser.Instance != null ? bruiser.Instance.Get<Actor>() : null;

    /// <summary>Whether a figure is the body of a player who has left, which a dedicated host leaves on the stage.</summary>
    public static bool IsAbandoned(Actor figure) => !figure.IsAI && figure.crewID == NoCrew;

    /// <summary>Gives a crew another colour than the one of its id; false when there is no such crew.</summary>
    public static bool SetCrewColour(int crewId, Colour colour)
    {
        if (GetCrewByID(crewId) is not { } crew) return false;
        crew.CrewColor = colour;
        return Model!.UpdateCollectionItem(KZModelKeys.NET_CREWS, crew);
    }

    static bool SetScores(int crewId, int? map, int? playlist)
    {
        if (GetCrewByID(crewId) is not { } crew) return false;
        crew.CrewMapScore = map ?? crew.CrewMapScore;
        crew.CrewPlaylistScore = playlist ?? crew.CrewPlaylistScore;
        return Model!.UpdateCollectionItem(KZModelKeys.NET_CREWS, crew);
    }

    static void Publish(NetBruiser bruiser) => Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, bruiser);
}
