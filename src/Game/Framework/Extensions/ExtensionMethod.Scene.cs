namespace Zemvora2;

// Vectors, scene objects, animators and meshes.
public static partial class ExtensionMethod
{
    /// <summary>Where a mesh has its origin.</summary>
    public enum MESH_PIVOT
    {
        Top,
        BOTTOM,
        CENTER,
    }

    public static Vector2 SetX(this Vector2 vector, float value) => vector with { X = value };

    public static Vector2 SetY(this Vector2 vector, float value) => vector with { Y = value };

    public static Vector3 SetX(this Vector3 vector, float value) => vector with { X = value };

    public static Vector3 SetY(this Vector3 vector, float value) => vector with { Y = value };

    public static Vector3 SetZ(this Vector3 vector, float value) => vector with { Z = value };

    public static Vector3 Max(this List<Vector3> vectors) => vectors.Aggregate(Vector3.Max);

    public static Vector3 Min(this List<Vector3> vectors) => vectors.Aggregate(Vector3.Min);

    /// <summary>What hangs at that path: the object itself, or a behaviour on it.</summary>
    public static T? Get<T>(this SceneObject item, string path)
        where T : class
    {
        var found = path.Length == 0 ? item : item.Find(path);
        if (found is null || typeof(T) == typeof(SceneObject))
            return found as T;
        var behaviour = found.Rect as T ?? found.Get<T>();
        if (behaviour is null)
            Log.Warning($"The assignment failed: {found.Name} has no {typeof(T).Name}");
        return behaviour;
    }

    public static T? Get<T>(this Behaviour item, string path)
        where T : class => item.Object.Get<T>(path);

    /// <summary>The first object of that name, this one included, depth first.</summary>
    public static SceneObject? GetChildWith(this SceneObject item, string name) =>
        item.Tree().FirstOrDefault(below => below.Name == name);

    public static Color SetAlpha(this Color color, float alpha) => color.WithAlpha(alpha);

    public static void SetAlpha(this Drawable? view, float alpha)
    {
        if (view is not null)
            view.Alpha = alpha;
    }

    public static T GetOrAddComponent<T>(this SceneObject item)
        where T : Behaviour, new() => item.GetOrAdd<T>();

    public static T GetOrAddComponent<T>(this Behaviour part)
        where T : Behaviour, new() => part.Object.GetOrAdd<T>();

    /// <summary>The objects whose names hold that part, this one included, depth first.</summary>
    public static List<SceneObject> GetChildTransforms(this SceneObject item, string part, bool removesPart = false) =>
        [.. item.Tree().Where(below => below.Name.Contains(part, StringComparison.Ordinal))];

    public static List<string> GetChildNames(this SceneObject item, string part, bool removesPart = false) =>
        [
            .. item.GetChildTransforms(part)
                .Select(below => removesPart ? below.Name.Replace(part, "") : below.Name)
                .Distinct(),
        ];

    /// <summary>Puts all that the object and those below it draw on that layer.</summary>
    public static void ChangeLayersRecursively(this SceneObject item, string layer)
    {
        foreach (var drawable in item.AllInChildren<Drawable>())
            drawable.SortingLayer = layer;
    }

    public static void ChangeLayersRecursively(this SceneObject item, int layer) =>
        item.ChangeLayersRecursively(SortingLayers.Name((byte)layer));

    /// <summary>The object itself goes too.</summary>
    public static void RemoveChildren(this SceneObject item) => item.Destroy();

    public static bool HasAnimation(this Animator? animator, string clipName) =>
        animator?.Clips.Contains(clipName) ?? false;

    public static bool HasParameter(this Animator animator, string name) => animator.Parameters.Contains(name);

    /// <summary>No trigger ever waits in an animator, so none has to be taken back first.</summary>
    public static void SetForceTrigger(this Animator animator, string trigger) => animator.SetTrigger(trigger);

    /// <summary>
    /// Shows on an image what a camera sees now; a size of 0 is the screen's. A texture of that size which the image has is used again.
    /// </summary>
    public static void SetRenderTexture(this Image view, Camera camera, int width = 0, int height = 0)
    {
        width = width > 0 ? width : (int)Camera.Frame.X;
        height = height > 0 ? height : (int)Camera.Frame.Y;
        if (view.Sprite?.Page is not PixelTexture texture || (texture.Width, texture.Height) != (width, height))
            texture = new PixelTexture(camera.Name, width, height);
        camera.Render(texture);
        view.Sprite = texture.ToSprite();
    }

    public static Mesh CreateMeshN(
        this PixelTexture? texture,
        float width,
        float height,
        MESH_PIVOT pivot,
        float scale = 1
    )
    {
        float? upperEdge = pivot switch
        {
            MESH_PIVOT.Top => 0,
            MESH_PIVOT.BOTTOM => height,
            MESH_PIVOT.CENTER => height / 2,
            _ => null,
        };
        var half = width / 2;
        Vector3[] corners = upperEdge is { } top
            ? [new(-half, top, 0), new(half, top, 0), new(-half, top - height, 0), new(half, top - height, 0)]
            : [];
        return new(
            Array.ConvertAll(corners, corner => corner * scale),
            Uv: [new(0, 1), new(1, 1), new(0, 0), new(1, 0)],
            Triangles: [0, 1, 2, 2, 1, 3]
        );
    }

    public static Mesh CreateMesh(this PixelTexture texture, MESH_PIVOT pivot, float scale = 1) =>
        texture.CreateMeshN(texture.Width, texture.Height, pivot, scale);

    public static Mesh CreateMesh(
        this PixelTexture texture,
        MESH_PIVOT pivot,
        float width,
        float height,
        float scale = 1
    ) => texture.CreateMeshN(width, height, pivot, scale);

    public static void SetTextureWithNewMesh(this SceneObject item, PixelTexture texture, float width, float height)
    {
        item.Get<SpriteView>()?.Sprite = texture.ToSprite();
        if (item.Get<MeshView>() is not { } view)
        {
            Log.Warning($"{item.Name} is missing its {nameof(MeshView)}");
            return;
        }
        view.Sprite = texture.ToSprite();
        view.Mesh = texture.CreateMeshN(width, height, MESH_PIVOT.CENTER);
    }
}
