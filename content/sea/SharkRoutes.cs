namespace KZ.Content;

/// <summary>
/// The nodes that a stage's sharks share: the ring where they search, and the places where they dive, breach, and go with a catch.
/// </summary>
public sealed record SharkRoutes(Transform[] Search, Transform[] Dive, Transform[] Breach, Transform[] Retreat)
{
    public static SharkRoutes Lay(Stage stage, IEnumerable<Vector3> search, IEnumerable<Vector3> dive, IEnumerable<Vector3> breach,
        IEnumerable<Vector3> retreat)
    {
        var nodes = stage.Group("Shark nodes");
        return new(Nodes("Search", search), Nodes("Dive", dive), Nodes("Breach", breach), Nodes("Retreat", retreat));

        Transform[] Nodes(string name, IEnumerable<Vector3> places) => [.. places.Select(at => nodes.Group(name, at).Transform)];
    }
}
