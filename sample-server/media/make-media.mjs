/**
 * Creates the sample film and the sample trailer in ./files, which are committed.
 * Only needed to change them: node sample-server/media/make-media.mjs (requires ffmpeg with libx264).
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import sharp from 'sharp';
import { layOutTitle } from '../art/lettering.mjs';
import { drawWidePicture } from '../art/posters.mjs';
import { createRandom } from '../catalogue/random.mjs';
import { titles } from '../catalogue/titles.mjs';

const FILES_FOLDER = path.join(import.meta.dirname, 'files');
const FILM_FOLDER = path.join(FILES_FOLDER, 'film');
const tempFolder = mkdtempSync(path.join(tmpdir(), 'strimzo-media-'));
const getTempPath = (name) => path.join(tempFolder, name);
const runFfmpeg = (...args) =>
  execFileSync('ffmpeg', ['-hide_banner', '-loglevel', 'error', '-y', ...args.flat()]);

const SAMPLE_RATE = 22050;

/**
 * Creates a tune of plucked strings (Karplus-Strong synthesis): each note is a loop of noise that gets smoother.
 * `notes` and `bass` are frequencies in hertz, and `beat` is a length in seconds. Returns the path of the WAV file.
 */
function synthesiseTune(fileName, seconds, { notes, beat, bass }) {
  const random = createRandom(fileName);
  const samples = new Float32Array(seconds * SAMPLE_RATE);
  const pluckString = (start, frequency, loudness) => {
    const buffer = Float32Array.from({ length: Math.round(SAMPLE_RATE / frequency) }, () =>
      random.between(-1, 1),
    );
    for (let i = 0; i < SAMPLE_RATE * 2.2 && start + i < samples.length; i += 1) {
      const position = i % buffer.length;
      buffer[position] = (buffer[position] + buffer[(position + 1) % buffer.length]) * 0.4985;
      samples[start + i] += buffer[position] * loudness;
    }
  };
  for (let beatIndex = 0; beatIndex * beat < seconds - 1; beatIndex += 1) {
    const start = Math.round(beatIndex * beat * SAMPLE_RATE);
    if (beatIndex % 8 === 0) pluckString(start, bass * (beatIndex % 16 ? 1.5 : 1), 0.5);
    if (random.boolean(0.82))
      pluckString(start, notes[Math.floor(Math.abs(Math.sin(beatIndex * 0.7) * notes.length))], 0.32);
  }
  const wavFile = Buffer.alloc(44 + samples.length * 2);
  wavFile.write('RIFF', 0);
  wavFile.writeUInt32LE(36 + samples.length * 2, 4);
  wavFile.write('WAVEfmt ', 8);
  wavFile.writeUInt32LE(16, 16);
  wavFile.writeUInt16LE(1, 20);
  wavFile.writeUInt16LE(1, 22);
  wavFile.writeUInt32LE(SAMPLE_RATE, 24);
  wavFile.writeUInt32LE(SAMPLE_RATE * 2, 28);
  wavFile.writeUInt16LE(2, 32);
  wavFile.writeUInt16LE(16, 34);
  wavFile.write('data', 36);
  wavFile.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((value, i) => wavFile.writeInt16LE(Math.max(-1, Math.min(1, value)) * 32000, 44 + i * 2));
  writeFileSync(getTempPath(fileName), wavFile);
  return getTempPath(fileName);
}

/** Creates a video that shows one image after another, slowly zooming in or out. */
async function createSlideshow(name, drawings, secondsPerImage) {
  const inputArgs = [];
  for (const [index, drawing] of drawings.entries()) {
    const file = getTempPath(`${name}-${index}.png`);
    await sharp(Buffer.from(drawing), { density: 144 }).resize(1600, 900).png().toFile(file);
    inputArgs.push('-i', file);
  }
  const framesPerImage = secondsPerImage * 24;
  const zoomFilters = drawings.map((_, i) => {
    const zoom = i % 2 ? `1.18-0.15*on/${framesPerImage}` : `1+0.15*on/${framesPerImage}`;
    return `[${i}]zoompan=z='${zoom}':x='(iw-iw/zoom)*${i % 3 ? 0.3 : 0.7}':y='(ih-ih/zoom)/2':d=${framesPerImage}:s=640x360:fps=24,setsar=1[v${i}]`;
  });
  const filters = `${drawings.map((_, i) => `[v${i}]`).join('')}concat=n=${drawings.length}[v]`;
  runFfmpeg(
    inputArgs,
    '-filter_complex',
    `${zoomFilters.join(';')};${filters}`,
    '-map',
    '[v]',
    '-c:v',
    'libx264',
    '-crf',
    '10',
    getTempPath(`${name}.mp4`),
  );
  return getTempPath(`${name}.mp4`);
}

const drawTextSlide = (text, width = 420) => {
  const titleText = layOutTitle(text, { font: 'heading', width, maxHeight: 160 });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 450" width="800" height="450"><rect width="800" height="450" fill="#100721"/><circle cx="400" cy="225" r="190" fill="#2A1454"/><g fill="#29F87E" transform="translate(${400 - width / 2} ${225 - titleText.height / 2})">${titleText.markup}</g></svg>`;
};

// Each four-second segment must start with a key frame, so there's one every 96 frames.
const VIDEO_OPTIONS =
  '-c:v libx264 -profile:v main -preset slow -pix_fmt yuv420p -g 96 -sc_threshold 0'.split(' ');
const AUDIO_OPTIONS = '-c:a aac -b:a 40k -ac 1'.split(' ');

const SUBTITLES = {
  english: [
    'The last tram is never on time.',
    'Then we have time for tea.',
    'You said that eleven years ago.',
    'And the tea is still warm.',
    'Look. It is turning.',
    'There are no rails there.',
  ],
  hindi: [
    'Aakhiri tram kabhi waqt par nahin aati.',
    'To chai ka waqt hai.',
    'Yahi tumne gyarah saal pehle kaha tha.',
    'Aur chai ab bhi garm hai.',
    'Dekho. Woh mud rahi hai.',
    'Wahan to patri hi nahin hai.',
  ],
};
const SECONDS_PER_SHOT = 10;

function writeSubtitles(language) {
  const formatTime = (seconds) =>
    `00:${String(Math.floor(seconds / 60)).padStart(2, '0')}:${String(seconds % 60).padStart(2, '0')}.000`;
  const cues = SUBTITLES[language].map(
    (text, i) =>
      `${formatTime(i * SECONDS_PER_SHOT + 2)} --> ${formatTime(i * SECONDS_PER_SHOT + 8)}\n${text}\n`,
  );
  writeFileSync(path.join(FILM_FOLDER, `${language}.vtt`), `WEBVTT\n\n${cues.join('\n')}`);
  writeFileSync(
    path.join(FILM_FOLDER, `${language}.m3u8`),
    `#EXTM3U\n#EXT-X-TARGETDURATION:60\n#EXT-X-VERSION:3\n#EXT-X-PLAYLIST-TYPE:VOD\n#EXTINF:60,\n${language}.vtt\n#EXT-X-ENDLIST\n`,
  );
}

async function makeFilm() {
  const sourceTitle = titles.find((title) => title.name === 'Shesh Tram');
  const video = await createSlideshow(
    'film',
    [0, 3, 5, 7, 11, 14].map((shot) => drawWidePicture(sourceTitle, { shot })),
    SECONDS_PER_SHOT,
  );
  const englishAudio = synthesiseTune('english.wav', 60, {
    notes: [261.6, 329.6, 392, 493.9, 523.3, 659.3],
    beat: 0.42,
    bass: 65.4,
  });
  const hindiAudio = synthesiseTune('hindi.wav', 60, {
    notes: [293.7, 330, 370, 440, 495, 587.3, 660],
    beat: 0.3,
    bass: 73.4,
  });
  mkdirSync(FILM_FOLDER, { recursive: true });
  // The DASH manifest and the HLS playlists refer to the same media files.
  runFfmpeg(
    ['-i', video, '-i', englishAudio, '-i', hindiAudio, '-map', '0:v', '-map', '1:a', '-map', '2:a'],
    [VIDEO_OPTIONS, '-crf', '29', AUDIO_OPTIONS].flat(),
    ['-metadata:s:a:0', 'language=en', '-metadata:s:a:1', 'language=hi'],
    ['-f', 'dash', '-single_file', '1', '-hls_playlist', '1', '-seg_duration', '4'],
    [
      '-adaptation_sets',
      'id=0,streams=0 id=1,streams=1 id=2,streams=2',
      path.join(FILM_FOLDER, 'manifest.mpd'),
    ],
  );
  Object.keys(SUBTITLES).forEach(writeSubtitles);
  patchPlaylists();
}

/** Adds track names and subtitles to the main playlist, and removes the dates that ffmpeg writes for live streams. */
function patchPlaylists() {
  for (const name of ['media_0.m3u8', 'media_1.m3u8', 'media_2.m3u8']) {
    const playlist = path.join(FILM_FOLDER, name);
    writeFileSync(playlist, readFileSync(playlist, 'utf8').replace(/#EXT-X-PROGRAM-DATE-TIME.*\n/g, ''));
  }
  const mainPlaylist = path.join(FILM_FOLDER, 'master.m3u8');
  const formatTrack = ({ type, group }, { name, language, uri, isDefault = false }) =>
    `#EXT-X-MEDIA:TYPE=${type},GROUP-ID="${group}",NAME="${name}",LANGUAGE="${language}",DEFAULT=${isDefault ? 'YES' : 'NO'},AUTOSELECT=YES,URI="${uri}"`;
  const audio = { type: 'AUDIO', group: 'sound' };
  const subtitles = { type: 'SUBTITLES', group: 'text' };
  const streamInfo = readFileSync(mainPlaylist, 'utf8').match(/#EXT-X-STREAM-INF:.*\n.*\n/)[0];
  writeFileSync(
    mainPlaylist,
    [
      '#EXTM3U',
      '#EXT-X-VERSION:7',
      formatTrack(audio, { name: 'English', language: 'en', uri: 'media_1.m3u8', isDefault: true }),
      formatTrack(audio, { name: 'Hindi', language: 'hi', uri: 'media_2.m3u8' }),
      formatTrack(subtitles, { name: 'English', language: 'en', uri: 'english.m3u8' }),
      formatTrack(subtitles, { name: 'Hindi', language: 'hi', uri: 'hindi.m3u8' }),
      streamInfo.replace(/,AUDIO="[^"]*"/, '').replace('\n', ',AUDIO="sound",SUBTITLES="text"\n'),
    ].join('\n'),
  );
}

async function makeTrailer() {
  const scenes = [4, 9, 16, 21, 30, 45].map((index) => drawWidePicture(titles[index], { shot: 2 }));
  const video = await createSlideshow(
    'trailer',
    [drawTextSlide('Strimzo'), ...scenes, drawTextSlide('Coming soon')],
    2,
  );
  const music = synthesiseTune('trailer.wav', 16, {
    notes: [220, 261.6, 293.7, 329.6, 440, 523.3],
    beat: 0.2,
    bass: 55,
  });
  runFfmpeg(
    '-i',
    video,
    '-i',
    music,
    [VIDEO_OPTIONS, '-crf', '29', AUDIO_OPTIONS].flat(),
    '-movflags',
    '+faststart',
    path.join(FILES_FOLDER, 'trailer.mp4'),
  );
}

await makeFilm();
await makeTrailer();
rmSync(tempFolder, { recursive: true });
