namespace Lumbervane.Platform.Systems;

/// <summary>The heart of a platform's back-end.</summary>
public interface IPlatformCore
{
    PlatformID PlatformID { get; }
}

/// <summary>Marks a further service of a back-end.</summary>
public interface IAddon;
