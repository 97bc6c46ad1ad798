import { IMAGES } from '@/theme/images';
import type { Chip } from '../ChipStrip';

export const moods: Chip[] = [
  { name: 'Road Trips', picture: IMAGES.mood_roadTrips },
  { name: 'Zombies', picture: IMAGES.mood_zombies },
  { name: 'Space', picture: IMAGES.mood_space },
  { name: 'Laugh', picture: IMAGES.mood_laugh },
  { name: 'Motivation', picture: IMAGES.mood_motivation },
  { name: 'Learn', picture: IMAGES.mood_learn },
  { name: '80’s', picture: IMAGES.mood_eighties },
  { name: '90’s', picture: IMAGES.mood_nineties },
  { name: 'Fun', picture: IMAGES.mood_fun },
];
