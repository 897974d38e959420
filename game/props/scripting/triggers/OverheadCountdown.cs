using KZ.Networking.Messaging;
using KZ.Networking.Messaging.Messages;
using KZ.Utils;
using Voriz;

namespace KZ.Game.Tool.ActorEvents;

/// <summary>Counts seconds down over a bruiser's head, visible on all machines.</summary>
static class OverheadCountdown
{
    static readonly Vector3 AboveHead = new(0, 0.5f, 0);

    /// <summary>Ends when the time is up or the bruiser is gone. Only a count on the server is shown.</summary>
    public static IEnumerator<Wait> Count(Actor bruiser, float seconds, float showIfUnder = float.PositiveInfinity)
    {
        var number = (int)seconds;
        while (seconds > 0 && bruiser != null)
        {
            seconds -= Clock.Delta;
            if ((int)seconds < number)
            {
                if (seconds < showIfUnder) Show(number, bruiser.bodyHandeler.Head.Position + AboveHead);
                number--;
            }
            yield return Wait.NextFrame;
        }
    }

    static void Show(int number, Vector3 place) =>
        GameModeUtils.Broadcast(MessageCodes.NET_SERVER_TEXT_MESSAGE, new NetServerMessage(KZUtils.RawTextWrap($"{number}"), place, 1));
}
