namespace KZ.Camara;

/// <summary>The stored settings of an interior. Interiors with the same name share them, also across scenes.</summary>
public sealed class KZAjustesInterior
{
    public string nombre = "";

    /// <summary>Whether the interior may take over the camera.</summary>
    public bool activa = true;

    /// <summary>The position of the camera, in the local space of the marker.</summary>
    public Vector3 desplazamiento;

    /// <summary>The vertical field of view, in degrees.</summary>
    public float fov = 65;

    /// <summary>The damping of the aim, in seconds.</summary>
    public float suavizado = 0.45f;

    /// <summary>Tilt, pan and roll, which are added after the camera has aimed.</summary>
    public Vector3 rotacion;

    public float zoom = 1;

    /// <summary>Whether the camera looks at the centre of the zone instead of the first player.</summary>
    public bool fija;

    /// <summary>The centre of the zone, as an offset from the marker in world space.</summary>
    public Vector3 zonaCentro;

    /// <summary>The size of the zone. Zero until it is estimated or set.</summary>
    public Vector3 zonaTamano;

    /// <summary>The rotation of the zone about the world's up axis, in degrees.</summary>
    public float zonaGiro;
}
