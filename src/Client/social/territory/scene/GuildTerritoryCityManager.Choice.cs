namespace Client;

public sealed partial class GuildTerritoryCityManager
{
    /// <summary>
    /// The highest position on the screen for a selected plot, from 0 (bottom) to 1 (top). If the plot were higher, the title bar would cover its
    /// buttons.
    /// </summary>
    const float MaxPlotY = 0.66f;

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

    /// <summary>Moves the camera if a position is too far from the middle of the view, or too high on the screen.</summary>
    public void CheckAndSetToCenterArea(Vector3 position)
    {
        if (m_touch is null || CameraManager.Instance.GetWorldCamera() is not { } camera) return;
        var point = new Vector3(camera.View.ToScreen(position).AsVector2() / camera.View.Size, 0);
        var isOutside = ViewAreas.IsOffCentre(point, out var crossing);
        if (!isOutside && point.Y <= MaxPlotY) return;
        // Calculates which point of the screen must move to the middle, so that the selected plot is easy to see.
        var there = isOutside ? crossing : ViewAreas.Middle;
        there.Y = MathF.Max(there.Y, ViewAreas.Middle.Y + point.Y - MaxPlotY);
        if (view.OffsetTo(GroundUnder(there.AsVector2() * camera.View.Size)) is { } way) view.MoveBy(way);
    }

    /// <summary>Zooms in on the selected plot. Leaves space for a window next to it.</summary>
    public void SetFocusChoosingTerritory()
    {
        if (m_chooseTerritory is null) return;
        SetViewPortToPosition(GetFocusWorldPos(m_chooseTerritory.GetPosition()), false, null);
        m_touch?.SetScaleToMax();
    }

    public void SetFocusChoosingTerritoryBack() => m_touch?.SetScaleBack();

    /// <param name="needlock">Whether to block touches while the camera moves.</param>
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

    /// <summary>Moves the camera until a position is in the middle of the view. The callback also runs if the camera cannot move.</summary>
    public void SetViewPortToPosition(Vector3 position, bool needlock, Action? finaction) => view.LookAt(position, needlock, finaction);

    /// <summary>
    /// Returns the position at which the camera must look, so that the plot appears next to a window after zooming in: in the left part of the screen,
    /// or in the right part if the interface is mirrored.
    /// </summary>
    public Vector3 GetFocusWorldPos(int pos)
    {
        var aside = (World.Current.Ui.View.IsMirrored ? -0.25f : 0.25f) * Screen.Width;
        return GetTilePosToWorldPos(pos) + ChangeUIDisToCameraDis(new(aside, 0, 0), true, m_touch?.GetFouchFieldOfView() ?? GuildTerritoryUITouch.MinFieldOfView);
    }

    /// <summary>Converts a distance on the screen to a distance on the ground.</summary>
    /// <param name="changefieldofview">Whether to use <paramref name="fieldofview"/> instead of the camera's current field of view.</param>
    public Vector3 ChangeUIDisToCameraDis(Vector3 screen, bool changefieldofview, float fieldofview)
    {
        if (CameraManager.Instance.GetWorldCamera() is not { } camera) return Vector3.Zero;
        var previousFieldOfView = camera.FieldOfView;
        if (changefieldofview) camera.FieldOfView = fieldofview;
        var way = GroundUnder(screen.AsVector2()) - GroundUnder(Vector2.Zero);
        camera.FieldOfView = previousFieldOfView;
        return way with { Y = 0 };
    }

    public float GetUIInCameraScale() => m_touch?.GetUIInCameraScale() ?? 1;

    Vector3 GroundUnder(Vector2 pixel) => view.GroundUnder(pixel);
}
