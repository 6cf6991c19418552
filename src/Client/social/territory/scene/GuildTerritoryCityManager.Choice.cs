using System.Numerics;

namespace Client;

// The plot that the player has chosen, and how the camera follows.
public sealed partial class GuildTerritoryCityManager
{
    /// <summary>Above it the title bar would hide the buttons over the plot.</summary>
    const float HighestPlot = 0.66f;

    /// <summary>A tap on the land.</summary>
    public void onTouchEndFromGround(Vector2 screenPos) =>
        onChooseTerritory(GetTerritoryByPos(GetTitleVectorToCoordinatePos(GetWorldPosToTitlePos(GroundUnder(screenPos)))));

    public void onTouchEndQuitChoose() => SetOnNoChooseTerritory();

    public void onChooseTerritory(GuildTerritoryCellGo? plot)
    {
        if (plot == m_chooseTerritory) return;
        if (plot is null)
        {
            SetOnNoChooseTerritory();
            return;
        }
        m_chooseTerritory?.SetIsChoosed(false);
        m_chooseTerritory = plot;
        plot.SetIsChoosed(true);
        OnTerritoryCellChoosed(plot, true);
        CheckAndSetToCenterArea(GetTilePosToWorldPos(plot.GetPosition()));
        UICenterManager.Instance.SetOnChooseTerritory(plot);
    }

    public void SetOnNoChooseTerritory()
    {
        if (m_chooseTerritory is not { } plot) return;
        UICenterManager.Instance.SetOnNoChooseTerritory();
        plot.SetIsChoosed(false);
        OnTerritoryCellChoosed(plot, false);
        m_chooseTerritory = null;
    }

    public void OnTerritoryCellChoosed(GuildTerritoryCellGo plot, bool choosed) => m_choosefloor?.SetChoosed(plot.GetPosition(), choosed);

    /// <summary>Pulls a place into the inner part of the view, if it is not there.</summary>
    public void CheckAndSetToCenterArea(Vector3 position)
    {
        if (m_touch is null || CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        var point = new Vector3(camera.View.ToScreen(position).AsVector2() / camera.View.Size, 0);
        var isOutside = ViewParts.IsOffCentre(point, out var crossing);
        if (!isOutside && point.Y <= HighestPlot) return;
        // What lies there comes into the middle.
        var there = isOutside ? crossing : ViewParts.Middle;
        there.Y = MathF.Max(there.Y, ViewParts.Middle.Y + point.Y - HighestPlot);
        if (view.WayTo(GroundUnder(there.AsVector2() * camera.View.Size)) is { } way) view.Pull(way);
    }

    /// <summary>A close look at the chosen plot, beside the window that is about it.</summary>
    public void SetFocusChoosingTerritory()
    {
        if (m_chooseTerritory is null) return;
        SetViewPortToPosition(GetFocusWorldPos(m_chooseTerritory.GetPosition()), false, null);
        m_touch?.SetScaleToMax();
    }

    public void SetFocusChoosingTerritoryBack() => m_touch?.SetScaleBack();

    /// <param name="needlock">The player can touch nothing meanwhile.</param>
    public void SetFocusToTerritory(int pos, bool needchoose, bool needlock, Action? endcall)
    {
        if (!m_isinTerritoryScene)
        {
            endcall?.Invoke();
            return;
        }
        SetViewPortToPosition(GetFocusWorldPos(pos), needlock, () =>
        {
            if (needchoose && GetTerritoryByPos(pos) is { } plot) onChooseTerritory(plot);
            endcall?.Invoke();
        });
    }

    /// <summary>Moves the camera until a place stands in the middle. Who waits for it is told in any case.</summary>
    public void SetViewPortToPosition(Vector3 position, bool needlock, Action? finaction) => view.LookAt(position, needlock, finaction);

    /// <summary>With this in the middle, a plot stands at the left of a close look.</summary>
    public Vector3 GetFocusWorldPos(int pos) =>
        GetTilePosToWorldPos(pos) + ChangeUIDisToCameraDis(new(0.25f * Screen.Width, 0, 0), true, m_touch?.GetFouchFieldOfView() ?? GuildTerritoryUITouch.Nearest);

    /// <summary>How much land lies under a way on the screen.</summary>
    /// <param name="changefieldofview">Whether it is measured with another field of view than the camera's own.</param>
    public Vector3 ChangeUIDisToCameraDis(Vector3 screen, bool changefieldofview, float fieldofview)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return Vector3.Zero;
        var own = camera.FieldOfView;
        if (changefieldofview) camera.FieldOfView = fieldofview;
        var way = GroundUnder(screen.AsVector2()) - GroundUnder(Vector2.Zero);
        camera.FieldOfView = own;
        return way with { Y = 0 };
    }

    public float GetUIInCameraScale() => m_touch?.GetUIInCameraScale() ?? 1;

    Vector3 GroundUnder(Vector2 pixel) => view.Under(pixel);
}
