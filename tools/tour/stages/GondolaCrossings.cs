using KZ.Content;

namespace KZ.Tour;

/// <summary>Counts rounds in which a bruiser crosses to the other basket.</summary>
sealed class GondolaCrossings() : DeckCrossings(Gondola.Key);
