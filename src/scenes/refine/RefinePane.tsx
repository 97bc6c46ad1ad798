import { useEffect, useEffectEvent, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useSelector } from 'react-redux';
import { refreshOptions } from '@/account/preferences/optionLists';
import type { ShownService } from '@/components/filter/listRequest';
import { EmptyOrErrorView } from '@/components/page/error/EmptyOrErrorView';
import { LoaderOverlay } from '@/components/ui/loading/LoaderOverlay';
import { SelectableChip } from '@/components/ui/button/SelectableChip';
import { REFINE_DETAILS_SCREENS as TYPES } from '@/constants/sortAndRefine';
import { dispatchBoth } from '@/context-store/dispatchBoth';
import { useContextStore } from '@/context-store/StoreProvider';
import { getOnboardingData } from '@/store/selectors';
import { getRefinePage } from '@/store/shared/refinePages';
import type { RefineType } from '@/store/types';
import { moderateScale } from '@/theme/scale';
import { getChoices, REFINE_TYPES } from './refineTypes';
import { useServiceOptions } from './useServiceOptions';

type RefinePaneProps = { type: RefineType; pageName: string; selectedService?: ShownService };

/** The options of one type. Choices go to both stores at once, but only take effect when the user presses "Filter". */
export function RefinePane(pane: RefinePaneProps) {
  if (pane.type === TYPES.STREAMING_SERVICES) return <ServicesPane {...pane} />;
  if (pane.type === TYPES.LANGUAGES) return <ListPane {...pane} list="languages" />;
  if (pane.type === TYPES.GENRE) return <ListPane {...pane} list="onboardGenres" />;
  return <Choices {...pane} />;
}

function ServicesPane(pane: RefinePaneProps) {
  const { status, retry } = useServiceOptions(pane.pageName, pane.selectedService);
  if (status === 'ready') return <Choices {...pane} />;
  return (
    <View style={styles.pane}>
      {status === 'waiting' ? <LoaderOverlay /> : <EmptyOrErrorView {...retry} />}
    </View>
  );
}

/** The app loads this list on startup. If that failed, opening the pane loads it. */
function ListPane({ list, ...pane }: RefinePaneProps & { list: 'languages' | 'onboardGenres' }) {
  const { data, loading } = useSelector(getOnboardingData)[list];
  const isMissing = data.length === 0;
  const [isAsking, setAsking] = useState(isMissing && !loading);
  const [hasTold, setHasTold] = useState(false);

  const load = async () => {
    setAsking(true);
    setHasTold((await refreshOptions(list)) === 'loaded');
    setAsking(false);
  };
  const loadMissing = useEffectEvent(() => isAsking && load());
  useEffect(() => void loadMissing(), []);

  const isWaiting = loading || isAsking;
  return (
    <View style={styles.pane}>
      {isMissing && !isWaiting ? (
        <EmptyOrErrorView isEmpty={hasTold} errorKey="refineerror" handleTryAgain={load} />
      ) : (
        <Choices {...pane} />
      )}
      {isWaiting && <LoaderOverlay />}
    </View>
  );
}

function Choices({ type, pageName }: RefinePaneProps) {
  const state = useSelector(getOnboardingData);
  const services = useContextStore((context) => context.streamingServices);
  const page = getRefinePage(state, pageName);
  const { tapEvent } = REFINE_TYPES[type]!;
  return (
    <ScrollView showsVerticalScrollIndicator={false} contentContainerStyle={styles.end}>
      {getChoices(type, pageName, page, state, services).map((choice) => (
        <SelectableChip
          key={choice.key}
          title={choice.title ?? ''}
          subTitle={choice.subTitle}
          circleIconText={choice.letter ?? undefined}
          cardCircleView={styles.letter}
          icon={choice.logo}
          enabled={choice.isChosen}
          onPress={() => dispatchBoth(tapEvent, { pageName, item: choice.item } as never)}
          buttonStyle={styles.chip}
          textStyle={!choice.logo && !choice.letter && styles.text}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  pane: { flex: 1 },
  end: { paddingBottom: moderateScale(150) },
  chip: { width: 'auto' },
  letter: { width: moderateScale(33), height: moderateScale(33), marginHorizontal: moderateScale(14) },
  text: { marginHorizontal: moderateScale(15) },
});
