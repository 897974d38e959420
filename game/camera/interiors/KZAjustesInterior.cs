namespace KZ.Camara;

/// <summary>The stored settings of one interior. Scenes whose interiors have the same name share them.</summary>
public sealed class KZAjustesInterior
{
    public string nombre = "";

    /// <summary>It may take over the camera.</summary>
    public bool activa = true;

    /// <summary>Where its camera stands, in the marker's own frame.</summary>
    public Vector3 desplazamiento;

    /// <summary>Degrees, vertical.</summary>
    public float fov = 65;

    /// <summary>Seconds that the aim lags behind.</summary>
    public float suavizado = 0.45f;

    /// <summary>Tilt, pan and roll, added after aiming.</summary>
    public Vector3 rotacion;

    public float zoom = 1;

    /// <summary>It looks at the zone's centre in place of the first player.</summary>
    public bool fija;

    /// <summary>From the marker, along the world's axes.</summary>
    public Vector3 zonaCentro;

    /// <summary>Zero until it has been estimated or set.</summary>
    public Vector3 zonaTamano;

    /// <summary>Degrees about the world's up.</summary>
    public float zonaGiro;
}
