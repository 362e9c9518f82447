using System.Numerics;
using System.Text.Json;
using Engine;

namespace Zemvora2.Desktop;

/// <summary>What a player could click just now, for tools that play.</summary>
static class ScreenControls
{
    /// <summary>The view is the class that hears the control. The place is one of the design frame, whose y points up.</summary>
    public sealed record Control(string View, string Name, Vector2 Place, string Text);

    const int FramesBetweenWrites = 6;

    /// <summary>The controls in front whose middles are on the screen.</summary>
    public static IEnumerable<Control> InFront()
    {
        foreach (var control in Autopilot.InFront<Touchable>())
        {
            var view = control.GetInParents<IKzmClickEventable>()?.GetType().Name ?? "";
            if (Autopilot.PlaceOf(control) is { } place)
                yield return new(
                    view,
                    control.Object.Name,
                    place,
                    control is Pressable ? Autopilot.TextOf(control) : ""
                );
        }
    }

    /// <summary>From now on the file holds the scene, the popup on top and the controls as JSON, with y pointing down.</summary>
    public static void KeepWritten(string file) =>
        App.FrameStarting += () =>
        {
            if (Time.Frame % FramesBetweenWrites != 0)
                return;
            File.WriteAllText(file + ".new", Describe());
            File.Move(file + ".new", file, overwrite: true);
        };

    static string Describe() =>
        JsonSerializer.Serialize(
            new
            {
                Scene = SceneManager.Current.Name,
                Popup = Autopilot.TopPopup?.GetType().Name ?? "",
                IsBusy = Autopilot.TopPopup is { TakesInput: false },
                Controls = InFront()
                    .Select(static control => new
                    {
                        control.View,
                        control.Name,
                        X = (int)control.Place.X,
                        Y = (int)(Camera.Frame.Y - control.Place.Y),
                    }),
            }
        );
}
