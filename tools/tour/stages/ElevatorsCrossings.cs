using KZ.Content;

namespace KZ.Tour;

/// <summary>Counts rounds in which a bruiser crosses to the other lift.</summary>
sealed class ElevatorsCrossings() : DeckCrossings(Elevators.Key);
