using Wire;

namespace KZ.Stages.Summit;

/// <summary>A support that a cable car hangs from. Hard hits wear it down: it sparks, then smokes, and finally breaks.</summary>
public sealed class TelefericoSoporte : Component
{
    const int SparksOfBreak = 60;

    public float vidaMaxima = 20;

    /// <summary>Whether the car hangs from this support. Otherwise a break only drops the piece.</summary>
    public bool sostiene = true;

    public ParticleSystem? chispas, humo;

    /// <summary>Smoke particles a second when the health is used up.</summary>
    public float humoMaximo = 14;

    /// <summary>Least damage of a hit that counts.</summary>
    public float danoMinimo = 0.15f;

    /// <summary>Set by the car.</summary>
    public TelefericoController? cabina;

    Vector3? _centroLocal;

    public bool Roto { get; private set; }
    public float Vida { get; private set; }
    public float VidaRelativa => vidaMaxima > 0 ? Vida / vidaMaxima : 0;

    /// <summary>Centre of the collider in world space; the origin without one.</summary>
    public Vector3 CentroMundo => Transform.PointToWorld(
        _centroLocal ??= Get<Collider>().Live() is { } shape ? Transform.PointToLocal(shape.Bounds.Centre) : Vector3.Zero);

    /// <summary>Applies damage at a point in world space. The normal is not used.</summary>
    public void Danar(float dano, Vector3 punto, Vector3 normal)
    {
        if (Roto) return;
        Vida = Math.Max(Vida - dano, 0);
        EmitirChispas(punto, SparksOf(dano));
        RefreshSmoke();
        cabina.Live()?.NotificarGolpeRed(this, dano);
        if (Vida <= 0) Romper();
    }

    public void Romper()
    {
        if (Roto) return;
        Roto = true;
        Vida = 0;
        EmitirChispas(CentroMundo, SparksOfBreak);
        RefreshSmoke();
        cabina.Live()?.RomperSoporte(this);
    }

    /// <summary>On a remote client: applies the server's health.</summary>
    public void AplicarEstadoRed(float vida, bool roto)
    {
        if (Roto) return;
        if (vida != Vida)
        {
            Vida = Math.Clamp(vida, 0, Math.Max(vidaMaxima, 0));
            RefreshSmoke();
        }
        if (roto) Romper();
    }

    /// <summary>On a remote client: shows the sparks of a hit.</summary>
    public void ChispasRed(float dano)
    {
        if (!Roto) EmitirChispas(CentroMundo, SparksOf(dano));
    }

    protected override void OnCreated() => (Vida, _) = (vidaMaxima, CentroMundo);

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || Roto || cabina == null || !cabina.soportesActivos || contact.Points.Length == 0) return;
        if (HitDamage.Of(contact) is var dano && dano >= danoMinimo) Danar(dano, contact.Points[0].Position, contact.Points[0].Normal);
    }

    static int SparksOf(float dano) => (int)Math.Clamp(MathF.Round(3 * dano), 4, 30);

    void EmitirChispas(Vector3 punto, int count) => chispas.Live()?.Emit(punto, count);

    void RefreshSmoke()
    {
        if (humo == null) return;
        var wear = 1 - VidaRelativa;
        humo.Rate = wear < 0.5f ? 0 : humoMaximo * Maths.Lerp(0.25f, 1, (wear - 0.5f) * 2);
        if (humo.Rate > 0 && !humo.Emitting) humo.Play();
        else if (humo.Rate == 0 && humo.Emitting) humo.Stop();
    }
}
