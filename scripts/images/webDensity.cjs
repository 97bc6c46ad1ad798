// Expo's web export writes a picture as name@3x but asks for it as name. Browsers get the sharp file under the plain
// name; its size on the screen stays what it was.
module.exports = (asset) => ({ ...asset, scales: [1], files: asset.files.slice(-1) });
