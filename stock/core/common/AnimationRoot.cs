namespace Lumbervane.Common;

/// <summary>Marks where <see cref="Paths.GetAnimationPath"/> begins. It does nothing.</summary>
public sealed class AnimationRoot : Component;
