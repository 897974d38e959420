/// <summary>Marks what brings a mesh of its own to an atlas.</summary>
public interface IVx3DCustomMesh;

public static class Vx3DCustomMesh
{
    public static bool ValidType(object? thing) => thing is IVx3DCustomMesh;
}
