/*
 * Shows three tuning values of one list as sliders with labels: init fills them in and reveals the
 * panel, which stays hidden until then, and uninit hides it again.
 */
namespace Client;

/// <summary>A panel with which developers can adjust how a list slows down after a drag.</summary>
public sealed class GridSlider : WoxComponent
{
    static readonly string[] names = ["dampenSpeed", "maxMomentum", "momentumAmount"];

    QorGridList? m_list;

    public static GridSlider? Instace { get; private set; }

    protected override void onCreated()
    {
        Instace = this;
        foreach (var name in names) Slider(name).Changed += value => onValueChange(name, value);
        Node.Active = false;
    }

    public void init(QorGridList list, float dampenSpeed, float maxMomentum, float momentumAmount)
    {
        m_list = list;
        Node.Active = true;
        setValueDis(names[0], dampenSpeed);
        setValueDis(names[1], maxMomentum);
        setValueDis(names[2], momentumAmount);
    }

    public void uninit(QorGridList list)
    {
        // Ignores a list that is no longer the current one, so its late call cannot hide the panel
        // of its successor.
        if (m_list != list) return;
        m_list = null;
        Node.Active = false;
    }

    public void setValueDis(string name, float value)
    {
        // A value of 35 puts the slider at 0.35, and the label multiplies it back to 35.
        Slider(name).Value = value / 100;
        onValueChange(name, value / 100);
    }

    void onValueChange(string name, float value) =>
        Node.Child(name + "/Label").Get<UILabel>()!.Text = (value * 100).ToString("0.#", Locale.Numbers);

    UISlider Slider(string name) => Node.Child(name).Get<UISlider>()!;
}
