namespace Zemvora2;

/// <summary>Makes the effect with which a contest shows, in a stage's result, how the player's rank has changed.</summary>
public static class GameEventEffectUIHelper
{
    /// <summary>Tries the effects that the events declare, in the order of their kinds, and keeps the first that shows something.</summary>
    public static bool InstantiateEffectUI(SceneObject parent, GameResult result) =>
        GameEventKinds.All.Any(kind => InstantiateEffectUI(kind.Machine, kind.Declared.ClearEffect, parent, result));

    public static bool InstantiateEffectUI<TMachine, TEffect>(SceneObject parent, GameResult result)
        where TMachine : BaseGameEventMachine
        where TEffect : GameEventStageClearEffectBase =>
        InstantiateEffectUI(typeof(TMachine), typeof(TEffect), parent, result);

    /// <summary>An effect's template is its class, with the layout beside it.</summary>
    public static SceneObject? CreateEffectUI(SceneObject parent, Type? template) =>
        template is null ? null : Layout.Create(template, parent).Object;

    static bool InstantiateEffectUI(Type machineClass, Type? template, SceneObject parent, GameResult result)
    {
        if (GameEventScheduler.Instance.GetGameEventMachine(machineClass) is not { IsInPlay: true })
            return false;
        if (CreateEffectUI(parent, template) is not { } effect)
            return false;
        if (effect.Get<GameEventStageClearEffectBase>()?.SetView(result) == true)
            return true;
        effect.Destroy();
        return false;
    }
}
