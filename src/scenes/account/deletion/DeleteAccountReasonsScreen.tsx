import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { Touchable } from '@/components/ui/button/Touchable';
import { AppText } from '@/components/ui/text/AppText';
import { AppTextInput } from '@/components/ui/text/AppTextInput';
import type { RootState } from '@/store/rootReducers';
import { color } from '@/theme/colors';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { UI_TEXT } from '@/theme/uiText';
import { useAppNavigation } from '@/utils/appNavigation';
import { DeletionScreenLayout } from './DeletionScreenLayout';
import { Checkbox } from './Checkbox';

const OTHER_REASON = 'Others';

export function DeleteAccountReasonsScreen() {
  const navigation = useAppNavigation();
  const storedReasons = useSelector((state: RootState) => state.userProfileReducer.userInfo.feedBackList);
  const reasons = [...storedReasons].sort((a, b) => (a.previewOrder ?? 0) - (b.previewOrder ?? 0));
  const [selectedName, setSelectedName] = useState<string>();
  const [customReason, setCustomReason] = useState('');

  const selectedReason = reasons.find(({ name }) => name === selectedName);
  const isOtherReason = selectedReason?.name === OTHER_REASON;
  const selectReason = (name?: string) => {
    if (name === selectedName) return;
    setSelectedName(name);
    setCustomReason('');
  };
  return (
    <DeletionScreenLayout
      canContinue={!!selectedReason && (!isOtherReason || customReason !== '')}
      onContinue={() =>
        navigation.navigate('DeleteAccountConfirm', {
          selectedItem: isOtherReason ? { ...selectedReason, value: customReason } : selectedReason,
        })
      }
    >
      <AppText text={UI_TEXT.reasonHeader} style={styles.heading} />
      {reasons.map(({ name }) => (
        <Touchable
          key={name}
          accessibilityRole="radio"
          accessibilityLabel={name}
          aria-checked={name === selectedName}
          onPress={() => selectReason(name)}
          style={styles.reason}
        >
          <AppText
            text={name}
            fontStyle={name === selectedName ? 'semiBold' : 'regular'}
            style={styles.reasonText}
          />
          <Checkbox isRound isTicked={name === selectedName} />
        </Touchable>
      ))}
      {isOtherReason && (
        <View>
          <AppTextInput
            accessibilityLabel="Please specify the reason"
            placeholder="Please specify the reason"
            placeholderTextColor={color.placeholderText}
            multiline
            numberOfLines={5}
            maxLength={80}
            value={customReason}
            onChangeText={setCustomReason}
            style={styles.customReason}
          />
          <AppText text="Max 80 Characters" style={styles.limit} />
        </View>
      )}
    </DeletionScreenLayout>
  );
}

const styles = StyleSheet.create({
  heading: {
    marginTop: moderateScale(10),
    marginBottom: moderateScale(14),
    color: color.softText,
    fontSize: moderateScale(15),
    lineHeight: moderateScale(22),
  },
  reason: { flexDirection: 'row', alignItems: 'center', minHeight: moderateScale(50) },
  reasonText: {
    flex: 1,
    marginRight: moderateScale(12),
    color: color.white,
    fontSize: moderateScale(15),
  },
  customReason: {
    ...Typography.FONT_REGULAR,
    height: moderateScale(116),
    marginTop: moderateScale(8),
    padding: moderateScale(12),
    borderWidth: 1,
    borderColor: color.fieldBorder,
    borderRadius: moderateScale(10),
    backgroundColor: color.field,
    color: color.white,
    fontSize: moderateScale(14),
    lineHeight: moderateScale(18),
    textAlignVertical: 'top',
    // No outline is needed, because the blinking cursor shows the focus.
    outlineWidth: 0,
  },
  limit: {
    marginTop: moderateScale(6),
    color: color.captionText,
    fontSize: moderateScale(12),
    textAlign: 'right',
  },
});
