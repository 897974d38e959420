namespace KZ.Content;

/// <summary>What the flock shader paints on a piece. It reads the number from the second coordinates, so both count alike.</summary>
enum Marking { Plain, Head, Torso, Mitten, Thumb, Leg, RoundEar, FloppedEar, Tail, Bead, Thread }
