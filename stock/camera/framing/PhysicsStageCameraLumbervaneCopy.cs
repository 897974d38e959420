/// <summary>A second name for the <see cref="PhysicsStageCamera"/>.</summary>
public sealed class PhysicsStageCameraLumbervaneCopy : PhysicsStageCamera;
