namespace Client;

// Old names of SetFrame, which scripts still use.
public abstract partial class BaseWnd
{
    [ForScripts] public void SetBgNode(Template frame) => SetFrame(frame);
    [ForScripts] public void setBgNode(Template frame) => SetFrame(frame);
    [ForScripts] public void SetBgGo(Template frame) => SetFrame(frame);
    [ForScripts] public void setBgGo(Template frame) => SetFrame(frame);
    [ForScripts] public void setBgCell(Template frame) => SetFrame(frame);
    [ForScripts] public void SetNormalBg(Template frame) => SetFrame(frame);
    [ForScripts] public void SetNormalbg(Template frame) => SetFrame(frame);
    [ForScripts] public void SetCommonGo(Template frame) => SetFrame(frame);
    [ForScripts] public void SetCommonBgGo(Template frame) => SetFrame(frame);
}
