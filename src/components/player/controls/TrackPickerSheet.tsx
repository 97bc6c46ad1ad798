import { useImperativeHandle, useState, type Ref } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { AppButton } from '@/components/ui/button/AppButton';
import { ROUNDED_ENDS } from '@/components/ui/button/MainButton';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { BottomSheet } from '@/components/ui/popup/BottomSheet';
import { Image } from '@/platform/Image';
import type { SubtitleFile, TrackChoice, MediaTrack } from '@/platform/video/VideoSurface';
import { color, withOpacity } from '@/theme/colors';
import { IMAGES } from '@/theme/images';
import { moderateScale, Scale } from '@/theme/scale';
import { PlayerIconButton } from './PlayerIconButton';
import { getAudioOptions, getSubtitleOptions, type TrackOption } from './trackOptions';

export type TrackPickerSheetHandle = { show(): void; hide(): void };

type TrackPickerSheetProps = {
  /** Subtitle files that are separate from the stream. */
  subtitles?: SubtitleFile[];
  /** The text tracks that the loaded stream reports. */
  implicitSubtitles?: MediaTrack[];
  audioTracks?: MediaTrack[];
  selectedSubtitle?: TrackChoice;
  selectedAudio?: TrackChoice;
  /** "Apply" calls this and `onSelectAudio` with the current choices, even if they haven't changed. */
  onSelectSubtitle: (choice: TrackChoice) => void;
  onSelectAudio: (choice: TrackChoice) => void;
  /** Called when the user closes the sheet without "Apply". */
  onCancel: () => void;
  ref?: Ref<TrackPickerSheetHandle>;
};

/** Lets the user select the subtitles and audio language of a full-screen video. */
export function TrackPickerSheet({ ref, ...props }: TrackPickerSheetProps) {
  const [isOpen, setIsOpen] = useState(false);
  const [subtitleChoice, setSubtitleChoice] = useState(props.selectedSubtitle);
  const [audioChoice, setAudioChoice] = useState(props.selectedAudio);
  const insets = useSafeAreaInsets();

  useImperativeHandle(ref, () => ({
    show: () => {
      setSubtitleChoice(props.selectedSubtitle);
      setAudioChoice(props.selectedAudio);
      setIsOpen(true);
    },
    hide: () => setIsOpen(false),
  }));

  const apply = () => {
    if (subtitleChoice) props.onSelectSubtitle(subtitleChoice);
    if (audioChoice) props.onSelectAudio(audioChoice);
    setIsOpen(false);
  };
  const cancel = () => {
    setIsOpen(false);
    props.onCancel();
  };

  return (
    <BottomSheet
      isOpen={isOpen}
      onClose={cancel}
      // In full screen, the phone is in landscape, so the width of the portrait screen is the window's height.
      height={Scale.screenWidth}
      isDraggable={false}
      style={styles.sheet}
    >
      <View
        style={[
          styles.content,
          { paddingLeft: insets.left + moderateScale(24), paddingRight: insets.right + moderateScale(16) },
        ]}
      >
        <View style={styles.columns}>
          <Image source={IMAGES.languages} tintColor={color.white} style={styles.languageIcon} />
          <Column
            heading="Subtitles"
            options={getSubtitleOptions(props.subtitles, props.implicitSubtitles, subtitleChoice)}
            onSelect={setSubtitleChoice}
          />
          <Column
            heading="Audio"
            options={getAudioOptions(props.audioTracks, audioChoice)}
            onSelect={setAudioChoice}
          />
          <PlayerIconButton
            icon={IMAGES.close_white}
            label="Close"
            size={moderateScale(20)}
            onPress={cancel}
            style={styles.closeButton}
          />
        </View>
        <View style={styles.buttons}>
          <AppButton
            text="Cancel"
            onClick={cancel}
            textStyle={styles.buttonText}
            buttonStyle={styles.cancelButton}
          />
          <AppButton
            text="Apply"
            onClick={apply}
            textStyle={styles.buttonText}
            buttonStyle={styles.applyButton}
          />
        </View>
      </View>
    </BottomSheet>
  );
}

type ColumnProps = { heading: string; options: TrackOption[]; onSelect: (choice: TrackChoice) => void };

const Column = ({ heading, options, onSelect }: ColumnProps) => (
  <View accessibilityRole="radiogroup" accessibilityLabel={heading} style={styles.column}>
    <AppText text={heading} heading="section" fontStyle="bold" style={styles.heading} />
    <ScrollView showsVerticalScrollIndicator={false}>
      {options.map(({ label, choice, isSelected }, index) => (
        <Touchable
          key={index}
          accessibilityRole="radio"
          aria-checked={isSelected}
          onPress={() => onSelect(choice)}
          style={styles.row}
        >
          <View style={styles.tickColumn}>
            {isSelected && <Image source={IMAGES.tickIcon} tintColor={color.played} style={styles.tick} />}
          </View>
          <AppText
            text={label}
            fontStyle={isSelected ? 'bold' : 'regular'}
            numberOfLines={1}
            style={[styles.label, isSelected && styles.selectedLabel]}
          />
        </Touchable>
      ))}
    </ScrollView>
  </View>
);

const styles = StyleSheet.create({
  sheet: {
    maxHeight: '100%',
    borderTopLeftRadius: 0,
    borderTopRightRadius: 0,
    backgroundColor: color.background,
  },
  content: { flex: 1, gap: moderateScale(12), paddingVertical: moderateScale(20) },
  columns: { flex: 1, flexDirection: 'row', gap: moderateScale(16) },
  languageIcon: { width: moderateScale(24), height: moderateScale(24) },
  column: { flex: 1 },
  heading: { marginBottom: moderateScale(12), color: color.white, fontSize: moderateScale(18) },
  row: { flexDirection: 'row', alignItems: 'center', minHeight: moderateScale(44) },
  tickColumn: { width: moderateScale(28) },
  tick: { width: moderateScale(18), height: moderateScale(18) },
  label: { flex: 1, color: color.softText, fontSize: moderateScale(15) },
  selectedLabel: { color: color.played },
  closeButton: { alignSelf: 'flex-start' },
  buttons: { flexDirection: 'row', justifyContent: 'flex-end', gap: moderateScale(10) },
  buttonText: { color: color.white, fontSize: moderateScale(14) },
  cancelButton: {
    ...ROUNDED_ENDS,
    height: moderateScale(42),
    paddingHorizontal: moderateScale(20),
    backgroundColor: withOpacity(color.white, 0.12),
  },
  applyButton: {
    ...ROUNDED_ENDS,
    height: moderateScale(42),
    paddingHorizontal: moderateScale(24),
    backgroundColor: color.played,
  },
});
