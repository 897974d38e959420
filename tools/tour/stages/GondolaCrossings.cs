using KZ.Content;

namespace KZ.Tour;

/// <summary>Somebody gets into the other basket.</summary>
sealed class GondolaCrossings() : DeckCrossings(Gondola.Key);
