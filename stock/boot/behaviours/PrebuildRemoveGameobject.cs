/// <summary>Marks an object as not meant for a release. The running game does not look at it.</summary>
public sealed class PrebuildRemoveGameobject : Component;
