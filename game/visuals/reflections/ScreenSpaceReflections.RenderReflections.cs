/*
 * Turns a camera's picture into reflections on a square power-of-two texture and draws them back
 * over that picture. ScreenSpaceReflections.Draw calls Setup and then Execute for each picture,
 * and Execute runs the shader passes in a fixed order, later ones reading what earlier ones wrote.
 * The four passes share one material, which Use switches from pass to pass. The render targets
 * live on between frames, and CheckRT replaces one whose size no longer fits. The history target
 * carries the blended reflections into the next frame, so an instance should serve a single view.
 */
using static ScreenSpaceReflections.ScreenSpaceReflectionResolution;

public sealed partial class ScreenSpaceReflections
{
    /// <summary>
    /// The render pass for the reflections: marches the rays, blends the result with the last frame's, blurs it into mip levels, and
    /// composites it over the picture.
    /// </summary>
    public sealed class RenderReflections(Material m_ScreenSpaceReflectionMaterial, Material m_GuassianDownsample, Texture? m_BlueNoise256)
    {
        /// <summary>
        /// Sets the length of m_MipIDs and caps the levels from Measure, which keeps the index in
        /// Blur within the array.
        /// </summary>
        const int MostMips = 12;

        /// <summary>The passes of the shader. Each has a keyword.</summary>
        public enum Pass { Test, Resolve, Reproject, Composite }

        /// <param name="thickness">The assumed thickness of all surfaces, in centimetres at a distance of five metres.</param>
        public readonly record struct QualitySettings(int maximumIterationCount, float thickness, ScreenSpaceReflectionResolution downsampling);

        /// <summary>
        /// Indexed by the value of ScreenSpaceReflectionPreset, so the order must match: Medium (2)
        /// gives 32 iterations, thickness 16 and half size. Custom has no entry, and Quality
        /// handles it before the lookup.
        /// </summary>
        [KeptOnReset("never changes")]
        public static readonly IReadOnlyList<QualitySettings> QualityPresets =
        [
            new(10, 32, Downsampled), new(16, 32, Downsampled), new(32, 16, Downsampled), new(48, 8, Downsampled),
            new(16, 32, FullSize), new(48, 16, FullSize), new(128, 12, Supersampled),
        ];

        /// <summary>
        /// Use compares the index here with the value of Pass, so both must keep the same order.
        /// </summary>
        [KeptOnReset("never changes")]
        static readonly string[] Keywords = ["_TEST", "_RESOLVE", "_REPROJECT", "_COMPOSITE"];

        readonly RenderTarget?[] m_MipIDs = new RenderTarget[MostMips];
        RenderTarget? m_Resolve, m_History, m_OpaqueColor, test, resolveTemp;
        CameraPicture m_Source = null!;
        QualitySettings m_settings;
        float m_MaximumMarchDistance, m_Vignette, m_DistanceFade;
        bool m_ResetHistory = true;

        /// <summary>The side length of the square texture for a picture's reflections, and the number of blurred mip levels.</summary>
        public static (int Size, int Levels) Measure(int width, int height, ScreenSpaceReflectionResolution resolution)
        {
            // At 1920 by 1080, side is 1080 and below is 1024. The distances are 56 down and 968
            // up to 2048, so size becomes 1024. A tie, such as 1536, goes up.
            var side = Math.Max(Math.Min(width, height), 2);
            var below = 1 << int.Log2(side);
            var size = side - below < below * 2 - side ? below : below * 2;
            size = resolution switch { Downsampled => size / 2, Supersampled => size * 2, _ => size };
            // Dropping three levels ends the mip chain at a side of 8 unless the cap applies: a
            // size of 512 gives 6 levels, from 256 to 8. Under 16 the count is zero or negative,
            // and Blur does nothing.
            return (size, Math.Min(int.Log2(size) - 3, MostMips));
        }

        /// <summary>Keeps a render target of the right size, and replaces any other.</summary>
        public static RenderTarget CheckRT(ref RenderTarget? target, int width, int height, bool smooth = true, bool mips = false)
        {
            // Only the size is compared, so each field must be requested with the same smooth and
            // mips values every time.
            if (target != null && target.Width == width && target.Height == height) return target;
            target.Live()?.Destroy();
            return target = new RenderTarget(width, height, smooth, mips);
        }

        public void Setup(CameraPicture source, QualitySettings settings, float marchDistance, float vignette, float distanceFade)
        {
            m_Source = source;
            m_settings = settings;
            m_MaximumMarchDistance = Math.Max(marchDistance, 0);
            m_Vignette = vignette;
            m_DistanceFade = distanceFade;
        }

        public void Execute()
        {
            var camera = m_Source.Camera;
            var (size, maxLod) = Measure(camera.Width, camera.Height, m_settings.downsampling);
            SetParameters(camera, size, maxLod);
            // Must come before CheckRT replaces the history, or a change of size would go
            // unnoticed. The textures are square, so the width is enough.
            m_ResetHistory |= m_History == null || m_History.Width != size;
            var resolve = CheckRT(ref m_Resolve, size, size, mips: true);
            var history = CheckRT(ref m_History, size, size);
            m_Source.CopyTo(CheckRT(ref m_OpaqueColor, camera.Width, camera.Height));
            // Gives the first blend the current picture to work with, as a new history holds no
            // earlier reflections.
            if (m_ResetHistory) m_OpaqueColor!.CopyTo(history);
            m_ResetHistory = false;

            m_Source.Draw(Use(Pass.Test, null), CheckRT(ref test, size, size, smooth: false));
            GlobalValues.SetTexture(ShaderIds.Test, test);
            m_Source.Draw(Use(Pass.Resolve, m_OpaqueColor), CheckRT(ref resolveTemp, size, size));
            GlobalValues.SetTexture(ShaderIds.History, history);
            m_Source.Draw(Use(Pass.Reproject, resolveTemp), resolve);
            // The blended result, not the raw one, becomes the history, so older frames keep
            // contributing with each blend.
            resolve.CopyTo(history);
            Blur(resolve, maxLod);
            GlobalValues.SetTexture(ShaderIds.Resolve, resolve);
            // Reads the copy of the picture, because this pass draws onto the picture itself.
            m_Source.Draw(Use(Pass.Composite, m_OpaqueColor));
        }

        public void Release()
        {
            foreach (var target in m_MipIDs.Concat([m_Resolve, m_History, m_OpaqueColor, test, resolveTemp])) target.Live()?.Destroy();
        }

        void SetParameters(Camera camera, int size, int maxLod)
        {
            var material = m_ScreenSpaceReflectionMaterial;
            var half = size / 2f;
            Matrix4x4.Invert(camera.View, out var inverseView);
            Matrix4x4.Invert(camera.Projection, out var inverseProjection);
            // Maps clip space from -1..1 to 0..size after the division by w, and leaves depth
            // alone. With size 512, -1 becomes 0, 0 becomes 256 and 1 becomes 512.
            var toTexels = Matrix4x4.CreateScale(half, half, 1) * Matrix4x4.CreateTranslation(half, half, 0);
            material.SetTexture(ShaderIds.NoiseId, m_BlueNoise256);
            material.SetMatrix(ShaderIds.ViewMatrix, camera.View);
            material.SetMatrix(ShaderIds.InverseViewMatrix, inverseView);
            material.SetMatrix(ShaderIds.InverseProjectionMatrix, inverseProjection);
            material.SetMatrix(ShaderIds.ScreenSpaceProjectionMatrix, camera.Projection * toTexels);
            material.SetVector(ShaderIds.Params, new Vector4(m_Vignette, m_DistanceFade, m_MaximumMarchDistance, maxLod));
            // The number of noise tiles across the texture at one noise texel per reflection
            // texel: 512 over a noise width of 256 gives 2. Missing noise counts as one texel
            // wide.
            var tiles = (float)size / (m_BlueNoise256.Live()?.Width ?? 1);
            material.SetVector(ShaderIds.Params2, new Vector4(camera.Aspect, tiles, m_settings.thickness, m_settings.maximumIterationCount));
        }

        /// <summary>
        /// Changes and returns the shared material, so draw with the result before the next call.
        /// </summary>
        Material Use(Pass pass, Texture? source)
        {
            for (var i = 0; i < Keywords.Length; i++) m_ScreenSpaceReflectionMaterial.SetKeyword(Keywords[i], i == (int)pass);
            m_ScreenSpaceReflectionMaterial.SetTexture(ShaderIds.MainTex, source);
            return m_ScreenSpaceReflectionMaterial;
        }

        void Blur(RenderTarget resolve, int levels)
        {
            var last = resolve;
            for (var i = 0; i < levels; i++)
            {
                var side = last.Width / 2;
                m_GuassianDownsample.SetTexture(ShaderIds.Source, last);
                m_GuassianDownsample.SetVector(ShaderIds.Size, new Vector4(side, side, 1f / side, 1f / side));
                // The source is set before last moves on to the new target, so each level is made
                // from the one above it. Drawing to a separate target avoids writing to resolve
                // while reading it.
                m_Source.Draw(m_GuassianDownsample, last = CheckRT(ref m_MipIDs[i], side, side));
                last.CopyTo(resolve, i + 1);
            }
        }

        static class ShaderIds
        {
            public static readonly Property NoiseId = "_Noise", Test = "_Test", Resolve = "_Resolve", MainTex = "_MainTex",
                History = "_History", ViewMatrix = "_ViewMatrix", InverseViewMatrix = "_InverseViewMatrix",
                InverseProjectionMatrix = "_InverseProjectionMatrix", ScreenSpaceProjectionMatrix = "_ScreenSpaceProjectionMatrix",
                Params = "_Params", Params2 = "_Params2", Source = "_Source", Size = "_Size";
        }
    }
}
