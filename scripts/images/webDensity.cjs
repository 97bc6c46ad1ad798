// Expo's web export saves a picture as name@3x but requests it as name. This gives browsers the sharp file under the
// plain name, at the same size on the screen.
module.exports = (asset) => ({ ...asset, scales: [1], files: asset.files.slice(-1) });
