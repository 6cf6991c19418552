namespace Engine;

/// <summary>Draws rings, pillars, domes, arcs and flashes. Each is a single surface that changes its size over its life.</summary>
static class SurfacePainter
{
    const int Segments = 32;
    const int DomeRows = 5;
    const float RingHeight = 0.03f;

    /// <summary>
    /// The brightness of a pillar of light at several positions, from its start (0) to its end (1). ColumnIntensity is for vertical pillars, and
    /// BeamIntensity for horizontal ones.
    /// </summary>
    static readonly (float Height, float Strength)[]
        ColumnIntensity = [(0, 1), (0.35f, 0.4f), (0.7f, 0.1f), (1, 0)],
        BeamIntensity = [(0, 0.7f), (0.5f, 0.85f), (0.9f, 1), (1, 0)];

    /// <param name="share">The elapsed part of the layer's life, from 0 to 1.</param>
    public static void Draw(EffectBatch batch, ParticleSystem system, EffectLayer layer, float share)
    {
        var sheet = new Sheet(batch, system, layer, share);
        switch (layer.Layer)
        {
            case LayerKind.Ring: DrawRing(sheet); break;
            case LayerKind.Pillar: DrawPillar(sheet); break;
            case LayerKind.Dome: DrawDome(sheet); break;
            case LayerKind.Arc: DrawArc(sheet); break;
            case LayerKind.Flash: batch.Add(sheet.Flash()); break;
        }
    }

    /// <summary>Draws a band with a soft inner edge and a sharp outer one.</summary>
    static void DrawRing(in Sheet sheet)
    {
        var (outer, inner) = (sheet.Radius, Math.Max(sheet.Radius - sheet.Width, 0));
        var strip = sheet.Begin(Segments, 4);
        for (var i = 0; i <= Segments; i++)
        {
            var way = Around(i / (float)Segments * MathF.Tau);
            strip.Add(way * inner, 0);
            strip.Add(way * float.Lerp(inner, outer, 0.55f), 0.3f);
            strip.Add(way * float.Lerp(inner, outer, 0.88f), 0.7f);
            strip.Add(way * outer, 0);
        }

        Vector3 Around(float angle) => new(MathF.Sin(angle), RingHeight, MathF.Cos(angle));
    }

    /// <summary>
    /// Draws a pillar of light with soft sides. A vertical pillar fades towards the top. A horizontal pillar is brightest near its far end.
    /// </summary>
    static void DrawPillar(in Sheet sheet)
    {
        var (lie, length) = (sheet.Layer.Lie, sheet.Height);
        var strip = sheet.Begin(Segments / 2, 4);
        for (var i = 0; i <= Segments / 2; i++)
        {
            var (sin, cos) = MathF.SinCos(i / (Segments / 2f) * MathF.Tau);
            var side = lie ? new Vector3(sin, cos, 0) : new Vector3(sin, 0, cos);
            var along = (lie ? Vector3.UnitZ : Vector3.UnitY) * length;
            var thickness = sheet.Facing(side);
            foreach (var (height, strength) in lie ? BeamIntensity : ColumnIntensity)
                strip.Add(side * sheet.Radius + along * height, strength * thickness);
        }
    }

    /// <summary>Draws a dome that is brightest at its silhouette, like glass.</summary>
    static void DrawDome(in Sheet sheet)
    {
        var size = new Vector3(sheet.Radius, sheet.Height > 0 ? sheet.Height * sheet.HeightScale : sheet.Radius, sheet.Radius);
        for (var row = 0; row < DomeRows; row++)
        {
            var strip = sheet.Begin(Segments / 2, 2);
            for (var i = 0; i <= Segments / 2; i++)
            {
                for (var edge = 0; edge < 2; edge++)
                {
                    var (sin, cos) = MathF.SinCos((row + edge) / (float)DomeRows * MathF.PI / 2);
                    var angle = i / (Segments / 2f) * MathF.Tau;
                    var normal = new Vector3(MathF.Sin(angle) * cos, sin, MathF.Cos(angle) * cos);
                    strip.Add(normal * size, 0.25f + 1.6f * MathF.Pow(1 - sheet.Facing(normal), 2));
                }
            }
        }
    }

    /// <summary>Draws an arc whose tail catches up with its head. The tail is thin and faint, the head wide and bright.</summary>
    static void DrawArc(in Sheet sheet)
    {
        var layer = sheet.Layer;
        var head = Ease.Out.At(MathF.Min(sheet.LifeFraction * 2.2f, 1));
        var tail = Ease.In.At(Math.Clamp((sheet.LifeFraction - 0.35f) / 0.65f, 0, 1));
        var tilt = Angles.ToRotation(layer.Tilt);
        var strip = sheet.Begin(Segments, 3);
        for (var i = 0; i <= Segments; i++)
        {
            var along = i / (float)Segments;
            var (sin, cos) = MathF.SinCos((layer.From + layer.Sweep * float.Lerp(tail, head, along)) * Angles.ToRadians);
            var way = Vector3.Transform(new Vector3(sin, 0, cos), tilt);
            var width = sheet.Width * along;
            var height = new Vector3(0, layer.Y, 0);
            strip.Add(height + way * (sheet.Radius - width), 0);
            strip.Add(height + way * (sheet.Radius - width * 0.2f), along * 0.55f);
            strip.Add(height + way * sheet.Radius, along);
        }
    }

    readonly ref struct Sheet(EffectBatch batch, ParticleSystem system, EffectLayer layer, float share)
    {
        readonly Vector4 color = system.ColorAt(layer.Tint.X);

        public EffectLayer Layer => layer;
        public float LifeFraction => share;
        public float HeightScale => system.HeightScale;
        public float Radius { get; } = Interpolate(layer.Radius, share) * system.StartSize;
        public float Width { get; } = Interpolate(layer.Width, share) * system.StartSize;
        public float Height { get; } = Interpolate(layer.Height, share) * system.StartSize;

        /// <summary>Starts a strip of quads. <c>across</c> is the number of vertices in each cross-section.</summary>
        public Strip Begin(int segments, int across)
        {
            // Fades the surface out at the end of its life. Arcs and rings shrink to nothing by themselves, but other surfaces would vanish suddenly
            // without the fade.
            var fade = MathF.Min((1 - share) * 6, 1);
            var light = color * color.W * layer.Alpha * fade;
            light.W *= layer.Cover;
            return new Strip(batch.Sparks, system.Node.Matrix, light, segments, across);
        }

        public Flash Flash()
        {
            var strength = (1 - share) * layer.Alpha;
            var reach = Radius * SpritePainter.ScaleOf(system.Node.Matrix);
            return new Flash(system.Node.ToWorld(new Vector3(0, 0.8f, 0)), reach, new Vector3(color.X, color.Y, color.Z) * strength);
        }

        /// <summary>Returns 1 if the surface faces the camera, 0 if it is seen from the side.</summary>
        public float Facing(Vector3 normal)
        {
            var world = Vector3.Normalize(Vector3.TransformNormal(normal, system.Node.Matrix));
            var view = Vector3.Normalize(batch.ViewDirectionTo(system.Node.ToWorld(normal * Radius)));
            return MathF.Abs(Vector3.Dot(world, view));
        }

        static float Interpolate(Vector2 range, float share) => float.Lerp(range.X, range.Y, share);
    }

    ref struct Strip
    {
        readonly TriangleList<SparkVertex> list;
        readonly ref readonly Matrix4x4 matrix;
        readonly Vector4 color;
        int at;

        public Strip(TriangleList<SparkVertex> list, in Matrix4x4 matrix, Vector4 color, int segments, int across)
        {
            this.list = list;
            this.matrix = ref matrix;
            this.color = color;
            at = list.Reserve((segments + 1) * across, segments * (across - 1) * 6);
            for (var i = 0; i < segments; i++)
            for (var j = 0; j < across - 1; j++)
            {
                var corner = at + i * across + j;
                list.AddTriangle(corner, corner + 1, corner + across);
                list.AddTriangle(corner + 1, corner + across + 1, corner + across);
            }
        }

        public void Add(Vector3 point, float strength) => list.Vertices[at++] = new SparkVertex
        {
            Position = Vector3.Transform(point, matrix),
            Uv = EffectSprites.Plain,
            Color = Color.From(color * strength),
        };
    }
}
