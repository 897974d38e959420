using Skein.Messaging.Messages;
using Skein.Utils;
using Wire;

namespace Skein.Components.Server;

// Newcomers' answers wait in a queue for each address: after a wrong password, and while too many come at once. None is refused unheard, so
// the right password always gets in.
partial class NetServerMemberManager
{
    /// <summary>Seconds of the shortest and the longest pause, and those after which a pause is forgotten.</summary>
    const double ShortestPause = 1, LongestPause = 10, Forgotten = 60;

    /// <summary>How many newcomers are let in at once, and then in a second: everybody is told of each, and of its end.</summary>
    const double NewcomersAtOnce = 16, NewcomersPerSecond = 5;

    readonly Dictionary<string, AnswerQueue> queues = [];

    /// <summary>The addresses with an answer to handle. They take turns, so that none keeps the others out.</summary>
    readonly List<AnswerQueue> turns = [];

    double placesLeft = NewcomersAtOnce, placesCounted;

    void OnAuthReply(NetAuthMessage message, NetworkConnection connection)
    {
        var queue = QueueOf(connection.address);
        queue.Waiting.Enqueue((connection, message));
        // The time to join stands still while an answer waits, also behind others from a shared address.
        if (queue.Worker is { Finished: false }) EndJoinLimit(connection);
        else queue.Worker = Run(HandleAnswers(connection.address, queue));
    }

    AnswerQueue QueueOf(string address) => queues.TryGetValue(address, out var queue) ? queue : queues[address] = new AnswerQueue();

    IEnumerator<Wait> HandleAnswers(string address, AnswerQueue queue)
    {
        while (queue.Waiting.TryDequeue(out var next))
        {
            var (connection, message) = next;
            if (Clock.RealNow < queue.Opens) EndJoinLimit(connection);
            turns.Add(queue);
            while (!connection.Closed && !(IsNext(queue) && MayLetIn())) yield return Wait.NextFrame;
            turns.Remove(queue);
            if (connection.Closed || ServerExit.IsLeaving(connection)) continue;
            LimitJoining(connection);
            var result = Authenticate(connection, message);
            if (result.Error == NetJSONKeys.Disconnect_Password_Incorrect) queue.Close(Math.Max(2 * queue.Pause, ShortestPause));
            else if (result.Success) (queue.Pause, placesLeft) = (0, placesLeft - 1);
            FinaliseConnection(connection, message, result);
        }
        if (queue.Pause == 0) queues.Remove(address);
    }

    bool IsNext(AnswerQueue queue) => turns.Find(static address => Clock.RealNow >= address.Opens) == queue;

    bool MayLetIn()
    {
        placesLeft = Math.Min(NewcomersAtOnce, placesLeft + (Clock.RealNow - placesCounted) * NewcomersPerSecond);
        placesCounted = Clock.RealNow;
        return placesLeft >= 1;
    }

    /// <summary>The authentication answers from one address, which are handled one after the other.</summary>
    sealed class AnswerQueue
    {
        public readonly Queue<(NetworkConnection Connection, NetAuthMessage Message)> Waiting = [];
        public Routine? Worker;

        /// <summary>The time from which the next answer is handled.</summary>
        public double Opens { get; private set; } = double.NegativeInfinity;

        /// <summary>The last pause; 0 once it is forgotten.</summary>
        public double Pause
        {
            get => Clock.RealNow - Opens > Forgotten ? 0 : field;
            set;
        }

        public void Close(double seconds)
        {
            var pause = Math.Min(seconds, LongestPause);
            Opens = Clock.RealNow + pause;
            Pause = pause;
        }
    }
}
