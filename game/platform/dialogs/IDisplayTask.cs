namespace Lumbervane.Platform.Systems.UI;

/// <summary>A question or notice of a platform's back-end, which the game shows and answers.</summary>
public interface IDisplayTask
{
    bool YesNo { get; }
    string Message { get; }
    bool Result { set; }
    bool Closed { set; }
}
