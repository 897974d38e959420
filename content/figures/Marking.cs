namespace KZ.Content;

/// <summary>
/// The markings that the flock shader paints on a piece. It reads the number from the second coordinates, so the order must match the
/// shader's.
/// </summary>
enum Marking { Plain, Head, Torso, Mitten, Thumb, Leg, RoundEar, FloppedEar, Tail, Bead, Thread }
