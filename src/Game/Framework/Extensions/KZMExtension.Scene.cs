using Zemvora2;
using MESH_PIVOT = Zemvora2.ExtensionMethod.MESH_PIVOT;

namespace KZMFramework;

/// <summary>The framework's base for views. A search for children can leave what lies below one to that view.</summary>
public abstract class UIMono : Behaviour;

// Places, rectangles and children. What is given no object does nothing.
public static partial class KZMExtension
{
    public static void SetActive(Behaviour? part, bool active) => ProjectExtension.SetActive(part, active);

    public static void SetPosition(this Behaviour? part, Vector3 position) => part?.Object.WorldPosition = position;

    public static void SetLocalPosition(this Behaviour? part, Vector3 position) => part?.Object.Position = position;

    public static Vector3 GetPosition(this Behaviour? part) => part?.Object.WorldPosition ?? Vector3.Zero;

    public static Vector3 GetLocalPosition(this Behaviour? part) => part?.Object.Position ?? Vector3.Zero;

    public static void SetLocalScale(this Behaviour? part, Vector2 scale) => part?.Object.Scale = scale;

    public static void SetParent(this Behaviour? part, SceneObject? parent) => part?.Object.SetParent(parent);

    public static void InitTransform(this SceneObject item) => item.InitTransform(Vector3.Zero, Vector2.One, 0);

    public static void InitTransform(this SceneObject item, Vector3 position, Vector2 scale, float rotation)
    {
        item.Position = position;
        item.Scale = scale;
        item.Rotation = rotation;
    }

    public static void SetSizeDeltaWidth(Rect? rect, float width) => rect?.SetWidth(width);

    public static void SetSizeDeltaHeight(Rect? rect, float height) => rect?.SetHeight(height);

    public static void SetAnchoredPos(this Rect? rect, float x, float y) => rect?.Anchored = new(x, y);

    public static void SetAnchoredPosX(this Rect? rect, float x) => rect?.SetAnchoredPositionX(x);

    public static void SetAnchoredPosY(this Rect? rect, float y) => rect?.SetAnchoredPositionY(y);

    /// <summary>From three, four, six or eight hexadecimal digits, with or without "#"; anything else is black.</summary>
    public static Color ToColor(this string? text)
    {
        var digits = (text ?? "").TrimStart('#');
        if (digits.Length is 3 or 4)
            digits = string.Concat(digits.Select(static digit => $"{digit}{digit}"));
        return digits.Length is 6 or 8 && digits.All(char.IsAsciiHexDigit) ? Color.Parse(digits) : Color.Black;
    }

    public static T GetOrAddComponent<T>(SceneObject item)
        where T : Behaviour, new() => item.GetOrAdd<T>();

    public static T GetOrAddComponent<T>(Behaviour part)
        where T : Behaviour, new() => part.Object.GetOrAdd<T>();

    public static SceneObject? GetChildWith(SceneObject item, string name, bool skipsViews = true) =>
        item.SearchChildWith(name, skipsViews);

    public static List<string> GetChildNames(SceneObject item, string part, bool skipsViews = true) =>
        item.SearchChildNamesWith(part, skipsViews);

    /// <summary>The first object of that name, this one included, depth first.</summary>
    public static SceneObject? SearchChildWith(this SceneObject item, string name, bool skipsViews = true) =>
        Tree(item, skipsViews).FirstOrDefault(below => below.Name == name);

    /// <summary>What is left of the names that hold that part.</summary>
    public static List<string> SearchChildNamesWith(this SceneObject item, string part, bool skipsViews = true) =>
        [
            .. Tree(item, skipsViews)
                .Where(below => below.Name.Contains(part, StringComparison.Ordinal))
                .Select(below => below.Name.Replace(part, ""))
                .Distinct(),
        ];

    static IEnumerable<SceneObject> Tree(SceneObject item, bool skipsViews) =>
        item
            .Children.Where(child => !skipsViews || child.Get<UIMono>() is null)
            .SelectMany(child => Tree(child, skipsViews))
            .Prepend(item);

    public static Mesh CreateMeshN(
        PixelTexture? texture,
        float width,
        float height,
        MESH_PIVOT pivot,
        float scale = 1
    ) => ExtensionMethod.CreateMeshN(texture, width, height, pivot, scale);

    public static Mesh CreateMesh(PixelTexture texture, MESH_PIVOT pivot, float scale = 1) =>
        ExtensionMethod.CreateMesh(texture, pivot, scale);

    public static Mesh CreateMesh(PixelTexture texture, MESH_PIVOT pivot, float width, float height, float scale = 1) =>
        ExtensionMethod.CreateMesh(texture, pivot, width, height, scale);

    public static void SetTextureWithNewMesh(SceneObject item, PixelTexture texture, float width, float height) =>
        ExtensionMethod.SetTextureWithNewMesh(item, texture, width, height);
}
