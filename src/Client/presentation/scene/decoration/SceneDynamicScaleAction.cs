namespace Client;

/// <summary>Repeatedly stretches a node to its full height and shrinks it again.</summary>
public sealed class SceneDynamicScaleAction : WoxComponent
{
    const float m_scaleMax = 1;

    /// <summary>The possible lengths of a cycle in seconds. One is chosen at random.</summary>
    [Authored] public float[] All_Random_Times = [7.7f, 9.1f, 10.3f];
    /// <summary>The possible minimum scales of the node's height, from 0 to 1. One is chosen at random.</summary>
    [Authored] public float[] All_Random_MinScale = [0, 0.1f, 0.2f, 0.3f];

    float m_scaleMin;
    float m_oncetime;
    float m_durationtime;

    protected override void onCreated()
    {
        m_scaleMin = Pick(All_Random_MinScale);
        m_oncetime = Pick(All_Random_Times);
    }

    protected override void OnUpdate()
    {
        m_durationtime += World.Clock.Delta;
        if (m_durationtime > m_oncetime) (m_oncetime, m_durationtime) = (Pick(All_Random_Times), 0);
        var half = m_oncetime / 2;
        var share = m_durationtime < half ? m_durationtime / half : 2 - m_durationtime / half;
        Node.LocalScale = new Vector3(1, float.Lerp(m_scaleMin, m_scaleMax, share), 1);
    }

    float Pick(float[] values) => values[World.Random.Next(values.Length)];
}
