/*
 * Leaves fading-free copies of a moving figure's mesh behind it. Each task asks its figure for a
 * copy at intervals, and update first runs the tasks, then ages the copies that are showing. A
 * copy whose time is up goes into a pool for reuse, or is destroyed if the pool is full.
 * destoryAll ends the tasks and destroys both the showing and the pooled copies.
 */
namespace Client;

/// <summary>Afterimages of fast figures: static copies of their meshes that disappear after a short time.</summary>
public sealed class FlyGhostMesh : BaseFlyer
{
    const int _ghostMeshPoolSize = 20;
    /// <summary>How visible an afterimage is. 1 is fully visible.</summary>
    const float Visibility = 0.6f;

    static readonly Material ghostMaterial = MakeMaterial();

    readonly List<GhostMeshInstance> _meshInstances = [];
    readonly List<GhostMeshInstance> _ghostInstancePool = [];
    readonly List<GhostMeshTask> m_taskList = [];

    public int Count => _meshInstances.Count;

    /// <summary>Leaves afterimages of an actor at regular intervals. All times are in milliseconds.</summary>
    public void addGhostGnerater(GOBase go, int fullTime, int interval, int ghostDuration) =>
        m_taskList.Add(new GhostMeshTask(go, fullTime, interval, ghostDuration));

    public override void update(int time, int interval)
    {
        // Runs backwards so that RemoveAt doesn't shift entries still to be visited. IsDue comes
        // before IsOver, so a task can leave one more afterimage in the update that ends it.
        for (var i = m_taskList.Count - 1; i >= 0; i--)
        {
            if (m_taskList[i].IsDue(time)) AddMeshInstance(m_taskList[i]);
            if (m_taskList[i].IsOver(interval)) m_taskList.RemoveAt(i);
        }
        // Afterimages added just above are aged in this same update: one with 300 ms has 284 left
        // after a 16 ms step.
        for (var i = _meshInstances.Count - 1; i >= 0; i--)
        {
            var ghost = _meshInstances[i];
            ghost._timer -= interval;
            if (ghost._timer > 0) continue;
            _meshInstances.RemoveAt(i);
            if (_ghostInstancePool.Count < _ghostMeshPoolSize) _ghostInstancePool.Add(ghost.Hide());
            else ghost.destroy();
        }
    }

    public override void destoryAll()
    {
        m_taskList.Clear();
        foreach (var ghost in _meshInstances.Concat(_ghostInstancePool)) ghost.destroy();
        _meshInstances.Clear();
        _ghostInstancePool.Clear();
    }

    void AddMeshInstance(GhostMeshTask task)
    {
        var ghost = _ghostInstancePool.FirstOrDefault() ?? new GhostMeshInstance();
        // Does nothing for a new instance, which was never in the pool.
        _ghostInstancePool.Remove(ghost);
        ghost._timer = task.ghostDuration;
        // The figure fills in the mesh and pose, which Show then applies to the node. On false
        // there is nothing to show, so the instance is dropped, even if it came from the pool.
        if (!task.m_go.backGhostMesh(ghost))
        {
            ghost.destroy();
            return;
        }
        ghost.mat = ghostMaterial;
        ghost.Show();
        _meshInstances.Add(ghost);
    }

    static Material MakeMaterial()
    {
        var material = new Material(CreatureDefine.SHADER_CHARACTER_GHOST_NAME) { Queue = 3000 };
        material.Set("_HideWidth", Visibility);
        return material;
    }

    sealed class GhostMeshTask(GOBase go, int fullTime, int timeinterval, int duration)
    {
        int fullTimeAcc;
        int lastruntime;

        public GOBase m_go { get; } = go;
        public int ghostDuration { get; } = duration;

        public bool IsDue(int time)
        {
            // Counts from the last actual run, so delays are not caught up. With an interval of
            // 100, a run at 1000 and updates at 1096 and 1112, the next run is at 1112 and the one
            // after at 1212 or later.
            if (time - lastruntime < timeinterval) return false;
            lastruntime = time;
            return true;
        }

        /// <summary>
        /// Adds to the total on every call, so it must be called once per update. With fullTime 100
        /// and steps of 40, the third call returns true.
        /// </summary>
        public bool IsOver(int interval) => (fullTimeAcc += interval) >= fullTime;
    }

    /// <summary>A single afterimage. The model copies its mesh and pose into this object.</summary>
    public sealed class GhostMeshInstance
    {
        Node? node;

        public Mesh _bodyMesh { get; private set; } = new("ghost");
        public Vector3 position;
        public Quaternion rotation = Quaternion.Identity;
        public Material? mat;
        /// <summary>The remaining time in milliseconds.</summary>
        public int _timer;

        internal void Show()
        {
            node ??= new Node("ghost", active: false) { Layer = Layer.CharacterEffect };
            (node.Position, node.Rotation) = (position, rotation);
            var view = node.GetOrAdd<MeshView>();
            view.Mesh = _bodyMesh;
            view.Material = mat;
            view.CastsShadow = false;
            node.Active = true;
        }

        internal GhostMeshInstance Hide()
        {
            // A node destroyed elsewhere is forgotten, because Show only creates one when the
            // field is null.
            if (node.Exists()) node.Active = false;
            else node = null;
            _bodyMesh = new Mesh("ghost");
            return this;
        }

        internal void destroy()
        {
            if (node.Exists()) node.Destroy();
        }
    }
}
