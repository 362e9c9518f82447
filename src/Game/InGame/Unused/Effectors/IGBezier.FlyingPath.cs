/*
 * Computes points on Bezier curves of two to five degrees, and the angles, distances and random
 * control points that go with them. The flat curves share OnCurve, the spatial ones are built from
 * Quadratic. Nothing is stored between calls, but the wave reads the clock and the random helpers
 * draw from Rand.Looks. A t of 0 gives the first point and 1 the last.
 */
namespace Zemvora2;

partial class IGBezier
{
    /// <summary>Curves and a little geometry. Angles are radians.</summary>
    public static class FlyingPath
    {
        /// <summary>
        /// The brackets make a new list of points, which OnCurve is free to overwrite.
        /// </summary>
        public static Vector2 Bezier2(Vector2 p0, Vector2 p1, Vector2 p2, float t) => OnCurve([p0, p1, p2], t);

        /// <summary>
        /// A cubic curve is the blend of the two quadratic ones over its first three and its last
        /// three points.
        /// </summary>
        public static Vector3 Bezier3(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
            Vector3.Lerp(Quadratic(p0, p1, p2, t), Quadratic(p1, p2, p3, t), t);

        public static Vector2 Bezier4(Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, float t) =>
            OnCurve([p0, p1, p2, p3, p4], t);

        public static Vector2 Bezier5(
            Vector2 p0,
            Vector2 p1,
            Vector2 p2,
            Vector2 p3,
            Vector2 p4,
            Vector2 p5,
            float t
        ) => OnCurve([p0, p1, p2, p3, p4, p5], t);

        /// <summary>The point of the bow, moved along the object's own "up" by what a wave has risen in this frame.</summary>
        public static Vector3 Bezier2SineWave(
            SceneObject item,
            Vector3 start,
            Vector3 control,
            Vector3 end,
            float t,
            float frequency,
            float amplitude
        )
        {
            // The object's "up" is (0, 1) at rotation 0 and (-1, 0) at 90 degrees.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(item.WorldRotation));
            // Only the change since the last frame counts, so with a frame time of 0 the point
            // lies exactly on the bow.
            var rise =
                Math.Sin(Math.Tau * frequency * Time.Now) - Math.Sin(Math.Tau * frequency * (Time.Now - Time.Delta));
            return Quadratic(start, control, end, t) + new Vector3(-sin, cos, 0) * amplitude * (float)rise;
        }

        /// <summary>
        /// The direction from a to b, counted from the x axis: straight up is half of pi. Swapping
        /// the points turns it round.
        /// </summary>
        public static float AngleBetweenPoints(Vector2 a, Vector2 b) => MathF.Atan2(b.Y - a.Y, b.X - a.X);

        /// <summary>Turns a about b.</summary>
        public static Vector2 PullPointReferenceToLineWithAngle(Vector2 a, Vector2 b, float angle)
        {
            // Measured from b to a, so that an angle of 0 gives a back. With a at (1, 0), b at (0,
            // 0) and a quarter turn the result is (0, 1).
            var (sin, cos) = MathF.SinCos(AngleBetweenPoints(b, a) + angle);
            return b + new Vector2(cos, sin) * DistanceBetweenPoints(a, b);
        }

        /// <summary>
        /// Turns the start about the end, so the control point is as far from the end as the start
        /// is. The limits are radians, and the turn goes to either side.
        /// </summary>
        public static Vector3 GetRandomControlPointWithAngle(Vector2 start, Vector2 end, float min, float max) =>
            new(PullPointReferenceToLineWithAngle(start, end, GetRandomRadius(min, max)), 0);

        /// <summary>As often negative as positive.</summary>
        public static float GetRandomRadius(float min, float max) => Rand.Looks.Range(min, max) * RandomSign();

        public static float DistanceBetweenPoints(Vector2 a, Vector2 b) => (float)Hypotenuse(b.X - a.X, b.Y - a.Y);

        public static double Hypotenuse(double a, double b) => double.Hypot(a, b);

        internal static int RandomSign() => Rand.Looks.Range(0, 2) == 0 ? 1 : -1;

        static Vector3 Quadratic(Vector3 p0, Vector3 p1, Vector3 p2, float t) =>
            Vector3.Lerp(Vector3.Lerp(p0, p1, t), Vector3.Lerp(p1, p2, t), t);

        /// <summary>Blends neighbours until one point is left.</summary>
        static Vector2 OnCurve(Span<Vector2> points, float t)
        {
            // Each round leaves one point fewer. For 0, 10, 20 at t 0.5 the first round gives 5
            // and 15, the second 10.
            for (var left = points.Length - 1; left > 0; left--)
            for (var i = 0; i < left; i++)
                points[i] = Vector2.Lerp(points[i], points[i + 1], t);
            return points[0];
        }
    }
}
