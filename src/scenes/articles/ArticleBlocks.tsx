import { useState, type ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { Touchable } from '@/components/ui/button/Touchable';
import { CONTENT_DETAILS_SECTION_TYPE as TYPE } from '@/constants/articleTypes';
import type { FullArticleRecord } from '@/constants/records';
import { parseFromServer, webUrl } from '@/constants/shapes';
import { Html } from '@/platform/Html';
import { color } from '@/theme/colors';
import { layout } from '@/theme/layout';
import { moderateScale } from '@/theme/scale';
import { Typography } from '@/theme/typography';
import { matchYoutubeURL } from '@/utils/urls';
import { WebTrailerPlayer } from '@/components/player/WebTrailerPlayer';
import { YouTubeVideo } from '@/components/player/YouTubeVideo';
import { YoutubeThumbnailCard } from '@/components/player/thumbnail/YoutubeThumbnailCard';
import { PosterImage } from '@/components/ui/image/PosterImage';
import { AppText } from '@/components/ui/text/AppText';
import { useOpenArticleLink } from './useOpenArticleLink';

type Block = NonNullable<FullArticleRecord['content']>[number];
type BlockProps = { content: string; caption?: string };

const MEDIA_WIDTH = layout.SCREEN_WIDTH - moderateScale(32);
const MEDIA_HEIGHT = MEDIA_WIDTH * (9 / 16);

/** Renders HTML with the app's own views, so that scripts in it can't run. */
export const ArticleText = ({ content }: BlockProps) => (
  <Html html={content} style={styles.text} tagStyles={LINK_STYLES} onPressLink={useOpenArticleLink()} />
);

const Heading = ({ content }: BlockProps) => (
  <Html html={content} style={styles.heading} onPressLink={useOpenArticleLink()} />
);

const ArticleImage = ({ content, caption }: BlockProps) => (
  <View style={styles.figure}>
    <PosterImage
      source={parseFromServer(webUrl, content)}
      width={MEDIA_WIDTH}
      height={MEDIA_HEIGHT}
      borderRadius={moderateScale(8)}
    />
    {!!caption && <AppText text={caption} style={styles.caption} />}
  </View>
);

function Video({ content, caption }: BlockProps) {
  const [isPlaying, setIsPlaying] = useState(false);
  const videoId = matchYoutubeURL(content);
  return (
    <View style={styles.figure}>
      {!videoId && <WebTrailerPlayer videoUrl={content} />}
      {videoId && isPlaying && (
        // Android's web view sometimes crashes the app if it is fully opaque.
        <YouTubeVideo videoId={videoId} height={MEDIA_HEIGHT} play opacity={0.99} />
      )}
      {videoId && !isPlaying && (
        <YoutubeThumbnailCard
          videoUrl={content}
          width={MEDIA_WIDTH}
          height={MEDIA_HEIGHT}
          onPress={() => setIsPlaying(true)}
          accessibilityLabel="Play video"
        />
      )}
      {!!caption && <AppText text={caption} style={styles.caption} />}
    </View>
  );
}

/** A link to a post on a social network. Embedding the post would run the network's code in the app. */
function SocialPostLink({ content }: BlockProps) {
  const openLink = useOpenArticleLink();
  const url = /https?:\/\/[^\s"'<>]+/.exec(content)?.[0];
  if (!url) return null;
  return (
    <Touchable accessibilityRole="link" onPress={() => openLink(url)} style={styles.post}>
      <AppText text={url.replace(/^https?:\/\/(www\.)?/, '')} numberOfLines={1} style={styles.link} />
    </Touchable>
  );
}

const BLOCK_VIEWS: Record<string, ComponentType<BlockProps> | undefined> = {
  [TYPE.PARAGRAPH]: ArticleText,
  [TYPE.HEADING]: Heading,
  [TYPE.IMAGE]: ArticleImage,
  [TYPE.VIDEO]: Video,
  [TYPE.FACEBOOK]: SocialPostLink,
  [TYPE.TWITTER]: SocialPostLink,
  [TYPE.INSTAGRAM]: SocialPostLink,
  embedded: SocialPostLink,
};

export const ArticleBlocks = ({ blocks }: { blocks: Block[] }) =>
  blocks.map(({ type = '', content = '', caption }, index) => {
    const BlockView = (Object.hasOwn(BLOCK_VIEWS, type) && BLOCK_VIEWS[type]) || ArticleText;
    return <BlockView key={index} content={content} caption={caption} />;
  });

const LINK_STYLES = { a: { color: color.activeText } } as const;

const styles = StyleSheet.create({
  text: {
    ...Typography.FONT_REGULAR,
    color: '#DDD5EC',
    fontSize: moderateScale(15),
    lineHeight: moderateScale(24),
  },
  heading: {
    ...Typography.FONT_BOLD,
    marginTop: moderateScale(10),
    color: color.white,
    fontSize: moderateScale(18),
    lineHeight: moderateScale(25),
  },
  figure: { marginTop: moderateScale(6), marginBottom: moderateScale(16) },
  caption: { marginTop: moderateScale(6), color: color.mutedText, fontSize: moderateScale(12) },
  post: {
    marginBottom: moderateScale(16),
    padding: moderateScale(14),
    borderWidth: 1,
    borderRadius: moderateScale(8),
    borderColor: color.faintBorder,
  },
  link: { color: color.activeText, fontSize: moderateScale(14) },
});
