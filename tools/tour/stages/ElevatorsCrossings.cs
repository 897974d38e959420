using KZ.Content;

namespace KZ.Tour;

/// <summary>Somebody gets onto the other lift.</summary>
sealed class ElevatorsCrossings() : DeckCrossings(Elevators.Key);
