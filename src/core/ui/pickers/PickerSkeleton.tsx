import { Bone } from '../Bone'
import styles from './PickerSkeleton.module.css'

interface Props {
  /** Its width and height, where the rows have one. */
  picture?: readonly [width: number, height: number]
}

/** Rows to choose from, on their way. */
export const PickerSkeleton = ({ picture }: Props) =>
  [60, 40, 75].map((width) => (
    <div key={width} className={styles.row}>
      {picture && <Bone width={picture[0]} height={picture[1]} />}
      <div className={styles.lines}>
        <Bone height={16} width={`${width}%`} />
        {picture && <Bone height={12} width="45%" />}
      </div>
    </div>
  ))
