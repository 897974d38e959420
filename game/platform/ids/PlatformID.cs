namespace Lumbervane.Platform.Systems;

/// <summary>A platform. The two low bits tell PC from console, the others tell the store or the maker.</summary>
public enum PlatformID : byte
{
    UNKNOWN = 0x00,
    PC = 0x01,
    CONSOLE = 0x02,
    NONE = 0x05,
    XBOX = 0x06,
    GDK = 0x07,
    STEAM = 0x09,
    SONY = 0x0A,
    DISCORD = 0x11,
    NINTENDO = 0x12,
    GOG = 0x21,
    STADIA = 0x22,
    OCULUS = 0x41,
    MSGAMEPASS = 0x81,
}
