namespace Skein.StateSync.Syncs;

/// <summary>Plays back the pose of a wheel or rotor. On clients the body is kinematic, so its hinge motor has no effect.</summary>
public class RotatingRigidbodySync : RigidbodySync;
