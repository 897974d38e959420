namespace KZ.Visual;

/// <summary>The special skins: none, gold, diamond, galaxy, slime, comic, metal and skeleton.</summary>
public enum KZTipoEspecial { Ninguno, Oro, Diamante, Galaxia, Slime, Dibujo, Metalico, Esqueleto }
