/// <summary>An animated number. An easing may overshoot both ends.</summary>
public sealed class AnimFloat : AnimValue<float>
{
    public AnimFloat() { }
    /// <summary>
    /// The base constructor starts an animation of no length, so the first Update raises
    /// OnComplete.
    /// </summary>
    public AnimFloat(float value) : base(value) { }
    /// <summary>
    /// The amount is not clamped: from 0 to 10, an easing that yields 1.1 gives 11.
    /// </summary>
    protected override float Blend(float from, float to, float amount) => from + (to - from) * amount;
}

public sealed class AnimVec2 : AnimValue<Vector2>
{
    public AnimVec2() { }
    public AnimVec2(Vector2 value) : base(value) { }
    /// <summary>
    /// The clamp holds an overshooting easing at the end value.
    /// </summary>
    protected override Vector2 Blend(Vector2 from, Vector2 to, float amount) => Vector2.Lerp(from, to, Math.Clamp(amount, 0, 1));
}

public sealed class AnimVec3 : AnimValue<Vector3>
{
    public AnimVec3() { }
    public AnimVec3(Vector3 value) : base(value) { }
    protected override Vector3 Blend(Vector3 from, Vector3 to, float amount) => Vector3.Lerp(from, to, Math.Clamp(amount, 0, 1));
}

public sealed class AnimVec4 : AnimValue<Vector4>
{
    public AnimVec4() { }
    public AnimVec4(Vector4 value) : base(value) { }
    protected override Vector4 Blend(Vector4 from, Vector4 to, float amount) => Vector4.Lerp(from, to, Math.Clamp(amount, 0, 1));
}

public sealed class AnimColor : AnimValue<Colour>
{
    public AnimColor() { }
    public AnimColor(Colour value) : base(value) { }
    /// <summary>
    /// The amount is passed on unclamped, so Colour.Lerp decides what an overshoot gives.
    /// </summary>
    protected override Colour Blend(Colour from, Colour to, float amount) => Colour.Lerp(from, to, amount);
}

public sealed class AnimQuaternion : AnimValue<Quaternion>
{
    /// <summary>
    /// Starts with all four parts zero, which is not an orientation, so set Value before animating
    /// from it.
    /// </summary>
    public AnimQuaternion() { }
    public AnimQuaternion(Quaternion value) : base(value) { }
    /// <summary>
    /// Slerp turns along the shorter arc at an even rate for even amounts.
    /// </summary>
    protected override Quaternion Blend(Quaternion from, Quaternion to, float amount) => Quaternion.Slerp(from, to, Math.Clamp(amount, 0, 1));
}
