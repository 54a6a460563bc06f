import { CodeGenerator, type ConfigPlugin, withMainActivity } from 'expo/config-plugins';

/** In the cache folder, with that one photo. */
export const FOLDER = 'photo-choisie';
export const COMING = 'photo.part';

/**
 * While the reader looks through their photos, a phone may end the app, or its activity alone. It hands the photo that
 * they picked to a new activity, just before that one is in front for the first time. The picker only listens from then
 * on, and never hears of it.
 *
 * The phone lends the photo to this activity alone. It may have to come from the web: the copy has a thread of its own.
 */
const TAKE_IN = `  private var wasInFront = false

  override fun onResume() {
    super.onResume()
    wasInFront = true
  }

  override fun onActivityResult(requestCode: Int, resultCode: Int, data: android.content.Intent?) {
    super.onActivityResult(requestCode, resultCode, data)
    // The picker that Google lends to older phones names it in the clip alone.
    val photo = data?.data ?: data?.clipData?.takeIf { it.itemCount > 0 }?.getItemAt(0)?.uri
    if (wasInFront || resultCode != RESULT_OK || photo == null) return
    val type = contentResolver.getType(photo) ?: return
    if (!type.startsWith("image/")) return
    val extension = android.webkit.MimeTypeMap.getSingleton().getExtensionFromMimeType(type) ?: "jpg"
    val folder = java.io.File(cacheDir, "${FOLDER}")
    val coming = java.io.File(folder, "${COMING}")
    try {
      folder.deleteRecursively()
      folder.mkdirs()
      coming.createNewFile()
    } catch (full: java.io.IOException) {
      return
    }
    kotlin.concurrent.thread {
      try {
        contentResolver.openInputStream(photo)!!.use { from -> coming.outputStream().use { to -> from.copyTo(to) } }
        coming.renameTo(java.io.File(folder, "photo.$extension"))
      } catch (gone: Exception) {
        coming.delete()
      }
    }
  }`;

/** A photo that was picked while the phone ended the app waits for the next scripts. */
const withPickedPhoto: ConfigPlugin = (config) =>
  withMainActivity(config, (activity) => {
    activity.modResults.contents = CodeGenerator.mergeContents({
      src: activity.modResults.contents,
      newSrc: TAKE_IN,
      tag: 'picked-photo',
      anchor: /^class MainActivity : ReactActivity\(\) \{$/,
      offset: 1,
      comment: '  //',
    }).contents;
    return activity;
  });

export default withPickedPhoto;
