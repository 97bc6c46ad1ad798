// Expo's web export saves images as "name@3x", but browsers then request "name". This plugin exports only the sharpest
// file, under the plain name. Its size on the screen stays the same.
module.exports = (asset) => ({ ...asset, scales: [1], files: asset.files.slice(-1) });
