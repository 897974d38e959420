using Skein.Objects;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>The record of a crew and its scores: an entry of "NET_CREWS".</summary>
public sealed class NetCrew : NetObject
{
    public int CrewID;
    public Colour CrewColor = Colour.White;

    /// <summary>The rounds won on the current stage, or the mode's points.</summary>
    public int CrewMapScore;

    /// <summary>The stages won.</summary>
    public int CrewPlaylistScore;

    public NetCrew() { }

    public NetCrew(int crewId, Colour crewColour, int startingScore = 0)
    {
        CrewID = crewId;
        CrewColor = crewColour;
        CrewMapScore = startingScore;
    }

    public override void Serialize(NetworkWriter writer)
    {
        base.Serialize(writer);
        writer.Write(CrewID);
        writer.Write(CrewColor);
        writer.Write(CrewMapScore);
        writer.Write(CrewPlaylistScore);
    }

    public override void Deserialize(NetworkReader reader)
    {
        base.Deserialize(reader);
        CrewID = reader.ReadInt32();
        CrewColor = reader.ReadColor();
        CrewMapScore = reader.ReadInt32();
        CrewPlaylistScore = reader.ReadInt32();
    }

    public override string ToString() =>
        $"CrewID: {CrewID}, CrewMapScore: {CrewMapScore}, CrewPlaylistScore: {CrewPlaylistScore}, CrewColor: {CrewColor}";
}
