import { IMAGES } from '@/theme/images';
import type { Chip } from '../ChipStrip';

export const moods: Chip[] = [
  { name: 'Road Trips', image: IMAGES.mood_roadTrips },
  { name: 'Zombies', image: IMAGES.mood_zombies },
  { name: 'Space', image: IMAGES.mood_space },
  { name: 'Laugh', image: IMAGES.mood_laugh },
  { name: 'Motivation', image: IMAGES.mood_motivation },
  { name: 'Learn', image: IMAGES.mood_learn },
  { name: '80’s', image: IMAGES.mood_eighties },
  { name: '90’s', image: IMAGES.mood_nineties },
  { name: 'Fun', image: IMAGES.mood_fun },
];
