using System.Buffers.Binary;
using Skein.Messaging;
using Wire;

namespace KZ.Online;

/// <summary>
/// The scene relay: sends the state of objects without a networked component to remote clients, fifteen times a second, and their events.
/// </summary>
/// <remarks>Every machine builds the same scene, so an object's place in the scene identifies it everywhere.</remarks>
public sealed class KZRedEscena : Component
{
    public const short MensajeEstado = 2650, MensajeEvento = 2651;
    public const float Intervalo = 1 / 15f;

    const int RecordHeader = 8, EventSize = 16;

    /// <summary>Bytes of state that fit into one packet.</summary>
    const int PacketRoom = ChannelBuffer.Capacity - NetworkMessage.HeaderSize - sizeof(ushort);

    static readonly Dictionary<int, IKZSincronizable> _elementos = [];
    static readonly Dictionary<int, EngineObject> _duenos = [];
    static KZRedEscena? _instancia;
    static NetworkClient? _clienteRegistrado;

    readonly MemoryStream _buffer = new(4096), _bufferElemento = new(1024);
    readonly BinaryWriter messageWriter, recordWriter;
    readonly BinaryReader recordReader;
    double _proximoEnvio;

    public KZRedEscena()
    {
        messageWriter = new BinaryWriter(_buffer);
        recordWriter = new BinaryWriter(_bufferElemento);
        recordReader = new FiniteReader(_bufferElemento);
    }

    /// <summary>Whether this machine is a remote client. False on a host, and offline.</summary>
    public static bool EsClienteRemoto => NetworkClient.active && !NetworkServer.active;

    public static bool HayClientesRemotos
    {
        get
        {
            if (!NetworkServer.active || NetMessenger.ClientConnections is not { } connections) return false;
            foreach (var connection in connections)
                if (connection.Value is { connectionId: not 0 }) return true;
            return false;
        }
    }

    /// <summary>Number of messages that the relay has sent, for measurements.</summary>
    public static int MessagesSent { get; private set; }

    public static void Crear()
    {
        if (_instancia != null) return;
        var thing = new GameObject("KZ Red Escena");
        thing.KeepAcrossScenes();
        _instancia = thing.Add<KZRedEscena>();
    }

    /// <summary>
    /// Network key of a component: a hash of its scene, path and class. Compute it once, before siblings come or go: see
    /// <see cref="Relayed"/>.
    /// </summary>
    public static int Clave(Component componente, string sufijo)
    {
        var path = "";
        for (var at = componente.Transform; at != null; at = at.Parent)
            path = FormattableString.Invariant($"{at.Name}[{at.Index}]{(path.Length > 0 ? "/" : "")}{path}");
        var hash = 2166136261;
        foreach (var unit in $"{componente.GameObject.Scene?.Name}:{path}#{componente.GetType().Name}{sufijo}")
            hash = unchecked((hash ^ unit) * 16777619);
        return unchecked((int)hash);
    }

    public static void Registrar(int clave, IKZSincronizable elemento, EngineObject dueno)
    {
        if (_elementos.TryGetValue(clave, out var before) && !ReferenceEquals(before, elemento))
            Log.Warning($"[Red] Clave repetida en la sincronizacion de escena: {dueno}", dueno);
        (_elementos[clave], _duenos[clave]) = (elemento, dueno);
    }

    /// <summary>Releases the key, unless another object has taken it meanwhile.</summary>
    public static void Quitar(int clave, IKZSincronizable elemento)
    {
        if (!ReferenceEquals(_elementos.GetValueOrDefault(clave), elemento)) return;
        _elementos.Remove(clave);
        _duenos.Remove(clave);
    }

    /// <summary>On the server: sends an event to all connected remote clients, once. A client that joins later never gets it.</summary>
    public static void EnviarEvento(int clave, int codigo, int a, float b)
    {
        if (!HayClientesRemotos) return;
        var datos = new byte[EventSize];
        BinaryPrimitives.WriteInt32LittleEndian(datos, clave);
        BinaryPrimitives.WriteInt32LittleEndian(datos.AsSpan(4), codigo);
        BinaryPrimitives.WriteInt32LittleEndian(datos.AsSpan(8), a);
        BinaryPrimitives.WriteSingleLittleEndian(datos.AsSpan(12), b);
        Send(MensajeEvento, datos, Transport.ReliableChannel);
    }

    /// <summary>On a remote client: registers the message handlers, once for each network client.</summary>
    public static void RegistrarManejadoresCliente()
    {
        if (!EsClienteRemoto || NetworkManager.singleton.Live()?.client is not { } client || client == _clienteRegistrado) return;
        _clienteRegistrado = client;
        NetMessenger.RegisterFromServerHandler<KZMensajeEscena>(MensajeEstado, static (message, _) => ApplyStates(message.datos), cost: 0);
        NetMessenger.RegisterFromServerHandler<KZMensajeEscena>(MensajeEvento, static (message, _) => ApplyEvent(message.datos), cost: 0);
        Log.Info("[Red] Sincronizacion de escena lista (cliente).");
    }

    public static void Escribir(BinaryWriter escritor, Vector3 vector)
    {
        for (var axis = 0; axis < 3; axis++) escritor.Write(vector[axis]);
    }

    public static void Escribir(BinaryWriter escritor, Quaternion rotacion)
    {
        for (var axis = 0; axis < 4; axis++) escritor.Write(rotacion[axis]);
    }

    public static Vector3 LeerVector(BinaryReader lector) => new(lector.ReadSingle(), lector.ReadSingle(), lector.ReadSingle());
    public static Quaternion LeerRotacion(BinaryReader lector) => new(LeerVector(lector), lector.ReadSingle());

    /// <summary>Applies each record of a state message to its object, until the count or the bytes run out.</summary>
    public static void ApplyStates(ReadOnlySpan<byte> datos)
    {
        if (_instancia == null || !BinaryPrimitives.TryReadInt32LittleEndian(datos, out var count)) return;
        for (datos = datos[4..]; count > 0 && datos.Length >= RecordHeader; count--)
        {
            var clave = BinaryPrimitives.ReadInt32LittleEndian(datos);
            var length = BinaryPrimitives.ReadInt32LittleEndian(datos[4..]);
            if (length < 0 || length > datos.Length - RecordHeader) return;
            if (Living(clave) is { } elemento) _instancia.Read(elemento, datos.Slice(RecordHeader, length));
            datos = datos[(RecordHeader + length)..];
        }
    }

    /// <summary>Applies an event message to its object.</summary>
    public static void ApplyEvent(ReadOnlySpan<byte> datos)
    {
        if (datos.Length < EventSize) return;
        var b = BinaryPrimitives.ReadSingleLittleEndian(datos[12..]);
        if (!float.IsFinite(b) || Living(BinaryPrimitives.ReadInt32LittleEndian(datos)) is not { } elemento) return;
        elemento.RecibirEvento(BinaryPrimitives.ReadInt32LittleEndian(datos[4..]), BinaryPrimitives.ReadInt32LittleEndian(datos[8..]), b);
    }

    protected override void OnEnabled() => Scenes.Loaded += Relayed.FixKeys;
    protected override void OnDisabled() => Scenes.Loaded -= Relayed.FixKeys;

    protected override void OnFrame()
    {
        RegistrarManejadoresCliente();
        if (!NetworkServer.active || Clock.RealNow < _proximoEnvio) return;
        _proximoEnvio = Clock.RealNow + Intervalo;
        if (_elementos.Count > 0 && HayClientesRemotos) Broadcast();
    }

    static IKZSincronizable? Living(int clave) =>
        _duenos.TryGetValue(clave, out var dueno) && dueno == null ? null : _elementos.GetValueOrDefault(clave);

    static void Send(short code, byte[] datos, int channel)
    {
        MessagesSent++;
        NetMessenger.SendAsServer(code, new KZMensajeEscena { datos = datos }, sendToSelf: false, channel);
    }

    void Broadcast()
    {
        var count = 0;
        _buffer.SetLength(0);
        messageWriter.Write(count);
        foreach (var clave in _elementos.Keys)
        {
            if (Living(clave) is not { } elemento || !Write(elemento)) continue;
            messageWriter.Write(clave);
            messageWriter.Write((int)_bufferElemento.Length);
            _bufferElemento.WriteTo(_buffer);
            count++;
        }
        if (count == 0) return;
        _buffer.Position = 0;
        messageWriter.Write(count);
        // A lost tick is replaced by the next one. On a reliable channel all later ticks would wait for its resend, for longer than a
        // replica extrapolates.
        Send(MensajeEstado, _buffer.ToArray(), _buffer.Length <= PacketRoom ? Transport.StateChannel : Transport.ReliableChannel);
    }

    bool Write(IKZSincronizable elemento)
    {
        _bufferElemento.SetLength(0);
        try
        {
            elemento.EscribirEstado(recordWriter);
            return _bufferElemento.Length > 0;
        }
        catch (Exception error)
        {
            Log.Exception(error, elemento as EngineObject);
            return false;
        }
    }

    void Read(IKZSincronizable elemento, ReadOnlySpan<byte> record)
    {
        _bufferElemento.SetLength(0);
        _bufferElemento.Write(record);
        _bufferElemento.Position = 0;
        try
        {
            elemento.LeerEstado(recordReader);
        }
        catch (Exception error)
        {
            Log.Exception(error, elemento as EngineObject);
        }
    }

    internal static void ReiniciarEstaticos()
    {
        _elementos.Clear();
        _duenos.Clear();
        _instancia = null;
        _clienteRegistrado = null;
        MessagesSent = 0;
    }

    /// <summary>Rejects infinity and NaN, which would spread through the physics simulation.</summary>
    sealed class FiniteReader(Stream from) : BinaryReader(from)
    {
        public override float ReadSingle() =>
            base.ReadSingle() is var value && float.IsFinite(value) ? value : throw new InvalidDataException("A relayed number is not finite.");
    }
}
