namespace Client;

static class ModelPictures
{
    extension(model_configItem model)
    {
        public string HalfPicture => model.HalfPicturePath ??= model.role_path.Length > 0 ? PathManager.Instance.getHeroHalfMat(model.role_path) : "";
    }
}
