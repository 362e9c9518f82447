using Zemvora2.ClientDatas;

namespace KZMGameEventMachine;

/// <summary>A machine that shows a note after a stage, which goes by itself. Several follow each other. All times are seconds.</summary>
public interface IndicatorComponent
{
    float ExposureTime { get; }
    float HideTime { get; }

    /// <summary>How long it waits for those before it.</summary>
    float StanbyTime { get; set; }

    /// <summary>There is no stage when the player has left it before its end.</summary>
    bool CheckNeedIndicator(Stage? stage);

    void ShowIndicator();
}
