/**
 * Creates the sample film and the sample trailer in ./files, which are committed.
 * Only run it to change them: node sample-server/media/make-media.mjs (needs ffmpeg with libx264).
 */
import { execFileSync } from 'node:child_process';
import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import sharp from 'sharp';
import { titleBlock } from '../art/lettering.mjs';
import { wideOf } from '../art/posters.mjs';
import { chanceFor } from '../catalogue/random.mjs';
import { titles } from '../catalogue/titles.mjs';

const FILES = path.join(import.meta.dirname, 'files');
const FILM = path.join(FILES, 'film');
const work = mkdtempSync(path.join(tmpdir(), 'strimzo-media-'));
const at = (name) => path.join(work, name);
const ffmpeg = (...args) =>
  execFileSync('ffmpeg', ['-hide_banner', '-loglevel', 'error', '-y', ...args.flat()]);

const RATE = 22050;

/** Karplus-Strong synthesis of plucked strings: a burst of noise loops and is smoothed each time. */
function tune(file, seconds, { notes, beat, bass }) {
  const chance = chanceFor(file);
  const sound = new Float32Array(seconds * RATE);
  const pluck = (start, frequency, loudness) => {
    const loop = Float32Array.from({ length: Math.round(RATE / frequency) }, () => chance.between(-1, 1));
    for (let i = 0; i < RATE * 2.2 && start + i < sound.length; i += 1) {
      const here = i % loop.length;
      loop[here] = (loop[here] + loop[(here + 1) % loop.length]) * 0.4985;
      sound[start + i] += loop[here] * loudness;
    }
  };
  for (let step = 0; step * beat < seconds - 1; step += 1) {
    const start = Math.round(step * beat * RATE);
    if (step % 8 === 0) pluck(start, bass * (step % 16 ? 1.5 : 1), 0.5);
    if (chance.happens(0.82))
      pluck(start, notes[Math.floor(Math.abs(Math.sin(step * 0.7) * notes.length))], 0.32);
  }
  const data = Buffer.alloc(44 + sound.length * 2);
  data.write('RIFF', 0);
  data.writeUInt32LE(36 + sound.length * 2, 4);
  data.write('WAVEfmt ', 8);
  data.writeUInt32LE(16, 16);
  data.writeUInt16LE(1, 20);
  data.writeUInt16LE(1, 22);
  data.writeUInt32LE(RATE, 24);
  data.writeUInt32LE(RATE * 2, 28);
  data.writeUInt16LE(2, 32);
  data.writeUInt16LE(16, 34);
  data.write('data', 36);
  data.writeUInt32LE(sound.length * 2, 40);
  sound.forEach((value, i) => data.writeInt16LE(Math.max(-1, Math.min(1, value)) * 32000, 44 + i * 2));
  writeFileSync(at(file), data);
  return at(file);
}

/** Makes a video of images, one after the other, with a slow zoom on each. */
async function shots(name, drawings, seconds) {
  const inputs = [];
  for (const [index, drawing] of drawings.entries()) {
    const file = at(`${name}-${index}.png`);
    await sharp(Buffer.from(drawing), { density: 144 }).resize(1600, 900).png().toFile(file);
    inputs.push('-i', file);
  }
  const frames = seconds * 24;
  const moves = drawings.map((_, i) => {
    const zoom = i % 2 ? `1.18-0.15*on/${frames}` : `1+0.15*on/${frames}`;
    return `[${i}]zoompan=z='${zoom}':x='(iw-iw/zoom)*${i % 3 ? 0.3 : 0.7}':y='(ih-ih/zoom)/2':d=${frames}:s=640x360:fps=24,setsar=1[v${i}]`;
  });
  const all = `${drawings.map((_, i) => `[v${i}]`).join('')}concat=n=${drawings.length}[v]`;
  ffmpeg(
    inputs,
    '-filter_complex',
    `${moves.join(';')};${all}`,
    '-map',
    '[v]',
    '-c:v',
    'libx264',
    '-crf',
    '10',
    at(`${name}.mp4`),
  );
  return at(`${name}.mp4`);
}

const card = (text, size = 420) => {
  const block = titleBlock(text, { face: 'heading', width: size, height: 160 });
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 450" width="800" height="450"><rect width="800" height="450" fill="#100721"/><circle cx="400" cy="225" r="190" fill="#2A1454"/><g fill="#29F87E" transform="translate(${400 - size / 2} ${225 - block.height / 2})">${block.markup}</g></svg>`;
};

const VIDEO = [
  '-c:v',
  'libx264',
  '-profile:v',
  'main',
  '-preset',
  'slow',
  '-pix_fmt',
  'yuv420p',
  '-g',
  '96',
  '-sc_threshold',
  '0',
];
const AUDIO = ['-c:a', 'aac', '-b:a', '40k', '-ac', '1'];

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

function subtitleFile(language) {
  const time = (seconds) =>
    `00:${String(Math.floor(seconds / 60)).padStart(2, '0')}:${String(seconds % 60).padStart(2, '0')}.000`;
  const cues = SUBTITLES[language].map(
    (text, i) => `${time(i * SECONDS_PER_SHOT + 2)} --> ${time(i * SECONDS_PER_SHOT + 8)}\n${text}\n`,
  );
  writeFileSync(path.join(FILM, `${language}.vtt`), `WEBVTT\n\n${cues.join('\n')}`);
  writeFileSync(
    path.join(FILM, `${language}.m3u8`),
    `#EXTM3U\n#EXT-X-TARGETDURATION:60\n#EXT-X-VERSION:3\n#EXT-X-PLAYLIST-TYPE:VOD\n#EXTINF:60,\n${language}.vtt\n#EXT-X-ENDLIST\n`,
  );
}

async function makeFilm() {
  const story = titles.find((title) => title.name === 'Shesh Tram');
  const picture = await shots(
    'film',
    [0, 3, 5, 7, 11, 14].map((shot) => wideOf(story, shot)),
    SECONDS_PER_SHOT,
  );
  const english = tune('english.wav', 60, {
    notes: [261.6, 329.6, 392, 493.9, 523.3, 659.3],
    beat: 0.42,
    bass: 65.4,
  });
  const hindi = tune('hindi.wav', 60, {
    notes: [293.7, 330, 370, 440, 495, 587.3, 660],
    beat: 0.3,
    bass: 73.4,
  });
  mkdirSync(FILM, { recursive: true });
  // DASH and HLS players share one set of files, which the manifest and the playlists point to.
  ffmpeg(
    ['-i', picture, '-i', english, '-i', hindi, '-map', '0:v', '-map', '1:a', '-map', '2:a'],
    [VIDEO, '-crf', '29', AUDIO].flat(),
    ['-metadata:s:a:0', 'language=en', '-metadata:s:a:1', 'language=hi'],
    ['-f', 'dash', '-single_file', '1', '-hls_playlist', '1', '-seg_duration', '4'],
    ['-adaptation_sets', 'id=0,streams=0 id=1,streams=1 id=2,streams=2', path.join(FILM, 'manifest.mpd')],
  );
  Object.keys(SUBTITLES).forEach(subtitleFile);
  nameTracks();
}

/** ffmpeg's main playlist lacks track names and subtitles, and it dates a film like a live stream. */
function nameTracks() {
  for (const name of ['media_0.m3u8', 'media_1.m3u8', 'media_2.m3u8']) {
    const playlist = path.join(FILM, name);
    writeFileSync(playlist, readFileSync(playlist, 'utf8').replace(/#EXT-X-PROGRAM-DATE-TIME.*\n/g, ''));
  }
  const file = path.join(FILM, 'master.m3u8');
  const track = (type, group, name, language, uri, isDefault) =>
    `#EXT-X-MEDIA:TYPE=${type},GROUP-ID="${group}",NAME="${name}",LANGUAGE="${language}",DEFAULT=${isDefault},AUTOSELECT=YES,URI="${uri}"`;
  const stream = readFileSync(file, 'utf8').match(/#EXT-X-STREAM-INF:.*\n.*\n/)[0];
  writeFileSync(
    file,
    [
      '#EXTM3U',
      '#EXT-X-VERSION:7',
      track('AUDIO', 'sound', 'English', 'en', 'media_1.m3u8', 'YES'),
      track('AUDIO', 'sound', 'Hindi', 'hi', 'media_2.m3u8', 'NO'),
      track('SUBTITLES', 'text', 'English', 'en', 'english.m3u8', 'NO'),
      track('SUBTITLES', 'text', 'Hindi', 'hi', 'hindi.m3u8', 'NO'),
      stream.replace(/,AUDIO="[^"]*"/, '').replace('\n', ',AUDIO="sound",SUBTITLES="text"\n'),
    ].join('\n'),
  );
}

async function makeTrailer() {
  const glimpses = [4, 9, 16, 21, 30, 45].map((index) => wideOf(titles[index], 2));
  const picture = await shots('trailer', [card('Strimzo'), ...glimpses, card('Coming soon')], 2);
  const music = tune('trailer.wav', 16, {
    notes: [220, 261.6, 293.7, 329.6, 440, 523.3],
    beat: 0.2,
    bass: 55,
  });
  ffmpeg(
    '-i',
    picture,
    '-i',
    music,
    [VIDEO, '-crf', '29', AUDIO].flat(),
    '-movflags',
    '+faststart',
    path.join(FILES, 'trailer.mp4'),
  );
}

await makeFilm();
await makeTrailer();
rmSync(work, { recursive: true });
