namespace KZ.Content;

/// <summary>The plush animals of the zoo.</summary>
public enum Animal { Giraffe, Elephant, Lion, Bear, Penguin, Seal, Beaver, Hippo }
