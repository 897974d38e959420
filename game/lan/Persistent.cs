namespace KZ.Online;

/// <summary>Creates the components that exist once and for the whole run.</summary>
static class Persistent
{
    public static T Make<T>(string name) where T : Component, new()
    {
        var node = new GameObject(name);
        node.KeepAcrossScenes();
        return node.Add<T>();
    }
}
