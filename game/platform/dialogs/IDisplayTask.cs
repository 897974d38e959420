namespace Lumbervane.Platform.Systems.UI;

/// <summary>A back-end's question or notice, which the game shows and answers.</summary>
public interface IDisplayTask
{
    bool YesNo { get; }
    string Message { get; }
    bool Result { set; }
    bool Closed { set; }
}
