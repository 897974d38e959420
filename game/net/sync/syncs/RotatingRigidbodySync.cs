namespace Skein.StateSync.Syncs;

/// <summary>Drives a wheel or rotor on clients: it is kinematic there, so its hinge motor has no say.</summary>
public class RotatingRigidbodySync : RigidbodySync;
